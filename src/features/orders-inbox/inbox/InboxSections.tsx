/*
 * Draws the orders inbox as up to three sections, one below the other: online orders to accept,
 * sales in progress, and sales left open too long. The lists arrive already divided in the inbox,
 * and a section without orders is left out together with its header. Online orders get rows with
 * an accept action, while both kinds of sales share one card. A change in the ids or their order
 * blocks touches on all sections for a moment.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useChangedJustNow } from '@/core/writes/useChangedJustNow';
import type { PosOrder } from '@/domain/orders/types';
import { colors, space } from '@/ui/tokens';
import { InboxSaleCard } from '../cards/InboxSaleCard';
import { OnlineOrderRow } from '../cards/OnlineOrderRow';
import { onlineRowProps } from '../online/onlineRowProps';
import { INBOX_STATE_LABELS } from '../rules/inboxFilters';
import { STALE_OPEN_HOURS } from '../rules/ordersInbox';
import { waitingLabel } from '../rules/waitingLabel';
import { Rows } from './Rows';
import { SectionHeader } from './SectionHeader';
import type { OrdersInboxState } from './useOrdersInbox';

type InboxSectionsProps = {
  /**
   * The caller supplies now, so every waiting time on the page is measured from the same moment.
   */
  page: Pick<OrdersInboxState, 'inbox' | 'phoneBySale' | 'state' | 'now'>;
  canAccept: boolean;
  /**
   * Several orders may be in the middle of being accepted at once, hence a list and not a single
   * id.
   */
  acceptingIds: readonly string[];
  /** The same function at every render. */
  onAccept: (id: string) => void;
};

export function InboxSections({ page, canAccept, acceptingIds, onAccept }: InboxSectionsProps) {
  const { inbox, phoneBySale, state, now } = page;
  // The ids are joined into one string in the order in which they are drawn, so the comparison is
  // by content and not by array identity. With "a,b" on screen, a new order "c" on top gives
  // "c,a,b" and counts as a move, while a new price on "a" does not.
  const { toAccept, active, forgotten } = inbox;
  // A new order pushes the others down, under a finger that is on its way to one of them.
  const haveMoved = useChangedJustNow([...toAccept, ...active, ...forgotten].map(idOf).join());
  // Serves both the active and the forgotten sales. The channel, code and phone are looked up by
  // the sale's id and may be undefined, as not every sale has an entry in those maps.
  const saleCard = (sale: PosOrder) => (
    <InboxSaleCard
      order={sale}
      lentChannel={inbox.channelBySale.get(sale.id)}
      code={inbox.codeBySale.get(sale.id)}
      waiting={waitingLabel(sale.createdAt, now)}
      phone={phoneBySale.get(sale.id)}
      onOpen={openSale}
    />
  );
  // The block on touches covers the whole container, because an order added to the first section
  // shifts the sections below it too. The middle header reads "En curso" while all states are
  // shown, and otherwise takes the name of the chosen state. The last header writes its limit from
  // STALE_OPEN_HOURS, so the text follows the constant.
  return (
    <View style={[styles.sections, haveMoved && styles.untouchable]}>
      {toAccept.length > 0 ? (
        <View style={styles.section}>
          <SectionHeader label="Por aceptar" count={toAccept.length} color={colors.warning} />
          <Rows
            items={toAccept}
            keyOf={idOf}
            render={(order) => (
              <OnlineOrderRow
                {...onlineRowProps(order, now, {
                  canAccept,
                  accepting: acceptingIds.includes(order.id),
                  onAccept,
                })}
              />
            )}
          />
        </View>
      ) : null}
      {active.length > 0 ? (
        <View style={styles.section}>
          <SectionHeader
            label={state === 'ALL' ? 'En curso' : INBOX_STATE_LABELS[state]}
            count={active.length}
          />
          <Rows items={active} keyOf={idOf} render={saleCard} />
        </View>
      ) : null}
      {forgotten.length > 0 ? (
        <View style={styles.section}>
          <SectionHeader
            label={`Abiertos hace más de ${STALE_OPEN_HOURS} h`}
            count={forgotten.length}
            color={colors.danger}
            hint="Quedaron abiertos: cobralos, cerralos o anulalos desde su detalle."
          />
          <Rows items={forgotten} keyOf={idOf} render={saleCard} />
        </View>
      ) : null}
    </View>
  );
}

/**
 * Used both for the keys of the rows and for the string that detects moves, so the two go by the
 * same identity.
 */
const idOf = ({ id }: { id: string }) => id;

/**
 * Going through navigate, a second quick tap does not put the same order on the stack again.
 */
const openSale = (id: string) => router.navigate({ pathname: '/orders/[id]', params: { id } });

/**
 * With pointerEvents set to none, a touch reaches neither the container nor the cards inside it,
 * yet their looks do not change.
 */
const styles = StyleSheet.create({
  sections: { gap: space.lg },
  untouchable: { pointerEvents: 'none' },
  section: { gap: space.md },
});

/*
 * Shows the notes of the reservations whose parties may be sitting at the tables of the given
 * orders. The orders lead to candidate parties, and each party's note is then shown or held back
 * depending on who seems to sit there. A cart enters by its table, and borrows the table's open
 * orders or makes up one for the lookup.
 */
import { StyleSheet, View } from 'react-native';
import { useMinute } from '@/domain/live/clock/useMinute';
import { LongNote } from '@/domain/orders/LongNote';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';
import { Callout, Text } from '@/ui';
import { colors, font } from '@/ui/tokens';
import { useOpenOrdersByTable } from '../tables/tableQueries';
import type { TableOrder } from './seatedParty';
import { type SeatedParty, useSeatedParties, useWhoSits } from './useSeatedParties';

type PartyNotesProps = {
  orders: readonly TableOrder[];
  /** For whoever takes the order, above the buttons of the cart. */
  isBrief?: boolean;
};

/** What guests wrote when they reserved, such as an allergy: the service hands it on to no order. */
export function PartyNotes({ orders, isBrief = false }: PartyNotesProps) {
  // Notes of nothing but blanks are dropped here, so a note further down has text.
  const { parties, tableOf } = useSeatedParties(orders, ({ notes }) => Boolean(notes?.trim()));
  return parties.map((one) => (
    <PartyNote key={one.party.id} seated={one} tableOf={tableOf} isBrief={isBrief} />
  ));
}

type CartAtTable = { tableId: string; orderName: string | null | undefined };

/** For a cart, whose guests may have an account there already. */
export function PartyNotesAtTable({ tableId, orderName = null }: CartAtTable) {
  // With open orders at the table, those are used and the cart's own orderName is not.
  const { byTableList, isLoading } = useOpenOrdersByTable();
  const createdAt = new Date(useMinute()).toISOString();
  const isInVain = useWaitsInVain(isLoading);
  // Before the orders are read, the made-up one could ask about guests who are already known. Once
  // the wait is in vain, an uncertain note is better than none.
  if (isLoading && !isInVain) return null;
  // The made-up order lives only for this lookup and counts as placed in the current minute.
  const orders = byTableList.get(tableId) ?? [{ tableId, orderName, createdAt }];
  return <PartyNotes isBrief orders={orders} />;
}

type PartyNoteProps = {
  seated: SeatedParty;
  tableOf: (tableId: string) => string;
  isBrief: boolean;
};

function PartyNote({ seated, tableOf, isBrief }: PartyNoteProps) {
  const { isLoading, areOthers, whose } = useWhoSits(seated, tableOf);
  const isInVain = useWaitsInVain(isLoading);
  // Stays hidden while it is open who sits there, unless that wait is in vain, and for good once
  // they are others: an allergy must not pass to the next guests.
  if ((isLoading && !isInVain) || areOthers) return null;
  const note = seated.party.notes ?? '';
  return isBrief ? (
    <View>
      <LongNote variant="caption" style={styles.note} note={note} short={120} />
      <Text variant="caption" tone="muted">
        {`${whose} Si es para la cocina, anotalo en el producto.`}
      </Text>
    </View>
  ) : (
    <Callout variant="warning" title="Nota de la reserva">
      <LongNote note={note} />
      <Text variant="caption" tone="muted">
        {whose}
      </Text>
    </Callout>
  );
}

const styles = StyleSheet.create({
  note: { fontWeight: font.weight.bold, color: colors.warning },
});

/*
 * Shows a banner for each order or dish that was called off during cooking. A ticket that left the
 * board is first checked against its order: a cancelled one is shown, and one that merely ended is
 * forgotten, after a look at its payments if work on it was unfinished. Dishes found to be given
 * back move from the first list of the store to the second, which is shown without further
 * questions. Tickets leave the store by being settled here or by the cook's press.
 */
import { useQuery } from '@tanstack/react-query';
import CircleX from 'lucide-react-native/icons/circle-x';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { untilRead } from '@/core/cache/untilRead';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useWhetherElsewhere } from '@/core/session/useIsElsewhere';
import type { KdsItem, KdsOrder } from '@/domain/kitchen/screens/types';
import { orderQuery } from '@/domain/orders/orderQueries';
import { paymentsQuery } from '@/domain/sales/payments/paymentQueries';
import { Button, Text } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { amountText } from '../components/lineTexts';
import { ticketNumber } from '../components/ticketNumber';
import { isGivenBack } from './isGivenBack';
import { forgetTakenOff, forgetTicket, isBegun, tellTakenOff, useLeftTickets } from './leftTickets';

/** Asked again, the server would answer the same: not every cook may read orders. */
const REFUSALS: readonly unknown[] = [403, 404];

/**
 * An order in any other status counts as not cancelled, once it has been read anew.
 */
const ENDS: Readonly<Record<string, string>> = {
  CANCELLED: 'cancelada',
  VOIDED: 'anulada',
  REFUNDED: 'reembolsada',
};

/** Orders and dishes that were called off while somebody cooked them. They stay until a cook has seen it. */
export function CancelledTickets() {
  const { tickets, takenOff } = useLeftTickets();
  const isElsewhere = useWhetherElsewhere();
  // Tickets of another branch are only hidden. They stay in the store and are checked afresh when
  // they show again.
  const isHere = ({ branchId }: { branchId: string | null }) => !isElsewhere(branchId);
  return (
    <>
      {tickets.filter(isHere).map((ticket) => (
        <CancelledTicket key={ticket.orderId} ticket={ticket} />
      ))}
      {takenOff.filter(isHere).map((ticket) => (
        <Notice
          key={ticket.orderId}
          title={`${ticketNumber(ticket)} cambió`}
          advice="Ya no va"
          items={ticket.items}
          onSeen={() => forgetTakenOff(ticket.orderId)}
        />
      ))}
    </>
  );
}

function CancelledTicket({ ticket }: { ticket: KdsOrder }) {
  const { orderId, items } = ticket;
  // What was read before is from when it was cooked.
  const { data, error, isFetchedAfterMount } = useQuery({
    ...orderQuery(orderId),
    refetchOnMount: 'always',
    ...untilRead,
  });
  const end = isFetchedAfterMount && data ? ENDS[data.status] : undefined;
  const isOver = end === undefined && isFetchedAfterMount && data !== undefined && !error;
  const isRefused = REFUSALS.includes(httpStatusOf(error));
  const unfinished = items.filter(({ kdsStatus }) => kdsStatus !== 'READY');
  // A ticket whose lines are all ready is not at work, and neither is one that nobody has begun.
  // One ready and one pending line do count.
  const isAtWork = items.some(isBegun) && unfinished.length > 0;
  const payments = usePaymentsNow(orderId, isOver && isAtWork);
  // Null payments settle at once, undefined ones wait. If the order may not be read, the ticket is
  // dropped silently only when no work is at stake.
  const isSettled = (isOver && payments !== undefined) || (isRefused && !isAtWork);
  const settle = useEffectEvent(() => {
    // With the last dish that it gives back, an order may leave the kitchen like one that is ready.
    if (data && payments && isGivenBack(data, payments, unfinished)) {
      // Payments are present only where something was unfinished, so isGivenBack always gets at
      // least one dish to compare with.
      tellTakenOff({ ...ticket, items: unfinished });
    }
    forgetTicket(orderId);
  });
  useEffect(() => {
    if (isSettled) settle();
  }, [isSettled]);

  // Nothing shows while the answer is open, since most tickets leave simply because they are
  // ready. The ticket stays in the store meanwhile.
  if (isSettled || (!end && !isRefused)) return null;
  // Without the right to read the order, the banner can only ask: "¿cancelada?" and the advice to
  // inquire first.
  return (
    <Notice
      title={`${ticketNumber(ticket)} ${end ?? '¿cancelada?'}`}
      advice={end ? 'No la prepares' : 'Preguntá antes de seguir'}
      items={items}
      onSeen={() => forgetTicket(orderId)}
    />
  );
}

/** Null where they don't matter or the cook may not read them. Undefined until that is known. */
function usePaymentsNow(orderId: string, matter: boolean) {
  // A stale time of 0 forces a read even if the cache is fresh, and without one
  // isFetchedAfterMount would stay false.
  const { data, isFetchedAfterMount, error } = useQuery({
    ...paymentsQuery(orderId),
    enabled: matter,
    staleTime: 0,
    ...untilRead,
  });
  // A refusal also gives null, so the ticket is forgotten without a word about refunds.
  if (!matter || REFUSALS.includes(httpStatusOf(error))) return null;
  return isFetchedAfterMount && !error ? data?.items : undefined;
}

type NoticeProps = {
  title: string;
  advice: string;
  items: readonly KdsItem[];
  onSeen: () => void;
};

function Notice({ title, advice, items, onSeen }: NoticeProps) {
  // Gives texts such as "1× Charquicán", which follow the advice in one sentence.
  const dishes = items.map((item) => `${amountText(item)} ${item.productNameSnapshot}`);
  return (
    <View role="alert" style={styles.banner}>
      <CircleX size={28} color={colors.onDanger} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <Text numberOfLines={3} style={styles.dishes}>
          {`${advice}: ${dishes.join(', ')}`}
        </Text>
      </View>
      <Button
        title="Visto"
        accessibilityLabel={`Visto: ${title}`}
        variant="secondary"
        fullWidth={false}
        style={styles.seen}
        onPress={onSeen}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.danger,
  },
  texts: { flex: 1 },
  seen: { backgroundColor: colors.bg },
  // Read from two metres away.
  title: { fontSize: font.size.xl, fontWeight: font.weight.black, color: colors.onDanger },
  dishes: { fontWeight: font.weight.medium, color: colors.onDanger },
});

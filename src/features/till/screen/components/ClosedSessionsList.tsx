import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Fragment, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { useZoneHere } from '@/domain/branches/branchZone';
import type { PosSession } from '@/domain/open-till/types';
import { cashVarianceStatus } from '@/domain/till/cashVariance';
import { isClosingUnchecked } from '@/domain/till/isClosingUnchecked';
import { useClosedSessions } from '@/domain/till/tillQueries';
import { RowSeparator, Text, tabularNums } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { ClosedTillSheet } from '../../movements/ClosedTillSheet';

/** How the branch's last tills came out. */
export function ClosedSessionsList({ branchId }: { branchId: string }) {
  const { data: sessions = [] } = useClosedSessions(branchId, 5);
  if (sessions.length === 0) return null;
  return (
    <View>
      <Text variant="label" tone="muted">
        Últimos cierres
      </Text>
      {sessions.map((session, index) => (
        <Fragment key={session.id}>
          {index > 0 ? <RowSeparator inset={0} /> : null}
          <ClosedSession session={session} />
        </Fragment>
      ))}
    </View>
  );
}

function ClosedSession({ session }: { session: PosSession }) {
  const { closedAt, difference, countedCash, closingNotes } = session;
  const zone = useZoneHere();
  const [isOpen, setOpen] = useState(false);
  const time = closedAt ? formatDateTime(closedAt, undefined, zone) : '—';
  const { title, color, isBalanced } = cashVarianceStatus(difference);
  // It balances only on the word of whoever closed it.
  const isDoubtful = isBalanced && isClosingUnchecked(closingNotes);
  return (
    <>
      <Pressable role="button" onPress={() => setOpen(true)} style={styles.row}>
        <View style={styles.texts}>
          <Text>{time}</Text>
          <Text variant="caption" style={{ color: colors[isDoubtful ? 'warning' : color] }}>
            {title}
          </Text>
          {closingNotes ? (
            <Text variant="caption" tone="muted">
              {closingNotes}
            </Text>
          ) : null}
        </View>
        <Text style={[styles.amount, tabularNums]}>{formatCLP(countedCash)}</Text>
        <ChevronRight size={18} color={colors.textFaint} />
      </Pressable>
      {isOpen ? (
        <ClosedTillSheet sessionId={session.id} closedAt={time} onClose={() => setOpen(false)} />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.md },
  texts: { flex: 1, gap: 2 },
  amount: { fontWeight: font.weight.bold },
});

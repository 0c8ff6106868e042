/*
 * Lists the latest closings of a branch, each with its time, how its count came out and the cash
 * counted. The list decides per row what this person may know: the owner's name only for those who
 * see all tills, and the notes and the sheet of movements only where the row is readable. Each row
 * then keeps its own open state, so its sheet lives and goes with the row.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Fragment, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useZoneHere } from '@/domain/branches/branchZone';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { PosSession } from '@/domain/open-till/types';
import { cashVarianceStatus } from '@/domain/till/cashVariance';
import { isClosingUnchecked } from '@/domain/till/isClosingUnchecked';
import { useSessionOwners } from '@/domain/till/sessionOwnerLabel';
import { RowSeparator, Text, tabularNums } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { ClosedTillSheet } from '../../movements/ClosedTillSheet';
import { useLatestClosings } from '../useLatestClosings';

/** How the branch's last tills came out. */
export function ClosedSessionsList({ branchId }: { branchId: string }) {
  const seesAll = useCan('POS_VIEW_ALL_SESSIONS');
  const sessions = useLatestClosings(branchId, seesAll);
  const { data: settings } = useBranchSettings(branchId);
  // The next shift of a shared till needs what the last one wrote.
  const isShared = settings !== undefined && !isSwitchedOn(settings, 'allowMultipleOpenSessions');
  // Lets people without seesAll still read the tills that were their own.
  const userId = useCurrentUser()?.id;
  const ownerLabel = useSessionOwners(seesAll);
  // An empty list also stands for closings that haven't loaded, so no heading appears over
  // nothing. It has to come after the hooks above, which React needs in the same order on each
  // render.
  if (sessions.length === 0) return null;
  return (
    <View>
      <Text variant="label" tone="muted">
        Últimos cierres
      </Text>
      {sessions.map((session, index) => {
        // The same id names the owner and decides whether the row is readable, so both follow
        // whoever opened the till when userId is missing.
        const ownerId = session.userId ?? session.openedBy;
        return (
          <Fragment key={session.id}>
            {index > 0 ? <RowSeparator inset={0} /> : null}
            <ClosedSession
              session={session}
              owner={seesAll ? ownerLabel(ownerId) : null}
              isReadable={seesAll || isShared || ownerId === userId}
            />
          </Fragment>
        );
      })}
    </View>
  );
}

type ClosedSessionProps = {
  session: PosSession;
  /** Null for whoever has no business with the tills of others. */
  owner: string | null;
  /** Whether its notes and movements are this person's business. */
  isReadable: boolean;
};

function ClosedSession({ session, owner, isReadable }: ClosedSessionProps) {
  const { closedAt, difference, countedCash } = session;
  // Dropped here once, so neither the text below nor the check for doubt uses notes that this
  // person may not read.
  const notes = isReadable ? session.closingNotes : null;
  const zone = useZoneHere();
  const [isOpen, setOpen] = useState(false);
  // The row and its sheet share this text, dash included, so both name the same moment.
  const time = closedAt ? formatDateTime(closedAt, undefined, zone) : '—';
  // Title and colour follow from the difference; doubt below changes the colour to a warning but
  // leaves the title as it is.
  const { title, color, isBalanced } = cashVarianceStatus(difference);
  // It balances only on the word of whoever closed it.
  const isDoubtful = isBalanced && isClosingUnchecked(notes);
  // Shared by both forms of the row, which differ only in the press, the chevron and the sheet.
  const result = (
    <>
      <View style={styles.texts}>
        {owner ? <Text>{owner}</Text> : null}
        <Text variant={owner ? 'caption' : 'body'} tone={owner ? 'muted' : undefined}>
          {time}
        </Text>
        <Text variant="caption" style={{ color: colors[isDoubtful ? 'warning' : color] }}>
          {title}
        </Text>
        {notes ? (
          <Text variant="caption" tone="muted">
            {notes}
          </Text>
        ) : null}
      </View>
      <Text style={[styles.amount, tabularNums]}>{formatCLP(countedCash)}</Text>
    </>
  );
  // Returns after useState on purpose: isReadable can turn true once the branch settings arrive,
  // and the hooks must not change with it.
  if (!isReadable) return <View style={styles.row}>{result}</View>;
  return (
    <>
      <Pressable role="button" onPress={() => setOpen(true)} style={styles.row}>
        {result}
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

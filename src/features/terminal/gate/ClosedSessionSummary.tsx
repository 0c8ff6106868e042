/*
 * Draws the result of a closed till: a verdict on the difference, the session's figures and what
 * was collected by each payment method. The first two come from the session that is passed in and
 * share one variance, so they can't disagree. The collected part asks for its own data and joins
 * when that arrives, without holding up the rest.
 */
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { useBranchZone } from '@/domain/branches/branchZone';
import type { PosSession } from '@/domain/open-till/types';
import { type CashVariance, cashVarianceStatus } from '@/domain/till/cashVariance';
import { inDrawer } from '@/domain/till/expectedCash';
import { TipsIncluded } from '@/domain/till/TipsIncluded';
import { useSessionPaymentBreakdown } from '@/domain/till/tillQueries';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Button, DetailCard, DetailRow, Screen, Text } from '@/ui';
import { colors, radius, space, withAlpha } from '@/ui/tokens';

type ClosedSessionSummaryProps = { session: PosSession; onDismiss: () => void };

/** How the till came out that this device has just closed. */
export function ClosedSessionSummary({ session, onDismiss }: ClosedSessionSummaryProps) {
  // Worked out once, from the session's stored difference and not from the counted and expected
  // cash here.
  const variance = cashVarianceStatus(session.difference);
  return (
    <Screen
      header={
        <SubAppHeader title="Caja cerrada" description={`Sesión #${session.id.slice(0, 8)}`} />
      }
      contentStyle={styles.content}
    >
      <Verdict variance={variance} />
      <Figures session={session} variance={variance} />
      <Collected sessionId={session.id} />
      <Button title="Entendido" onPress={onDismiss} />
    </Screen>
  );
}

/**
 * One colour carries the verdict: full for the title, at 0.3 for the border and at 0.1 for the
 * background.
 */
function Verdict({ variance: { color, title, hint } }: { variance: CashVariance }) {
  const tint = colors[color];
  return (
    <View
      style={[
        styles.verdict,
        { borderColor: withAlpha(tint, 0.3), backgroundColor: withAlpha(tint, 0.1) },
      ]}
    >
      <Text variant="subtitle" style={{ color: tint }}>
        {title}
      </Text>
      <Text variant="caption" tone="muted">
        {hint}
      </Text>
    </View>
  );
}

/**
 * Rows without a value are left out, not drawn as zero. A counted 0 is a value and stays, because
 * only null and undefined hide that row.
 */
function Figures({ session, variance }: { session: PosSession; variance: CashVariance }) {
  // Both times are told in the zone of the till's branch, wherever the device may be.
  const zone = useBranchZone(session.locationId);
  // The row below depends on this answer and not on expectedCash itself: a plain 0 is falsy and
  // would hide a till that should be empty, while an unknown amount has to hide it.
  const expected = inDrawer(session.expectedCash, 0);
  return (
    <DetailCard>
      <DetailRow label="Fondo inicial" value={formatCLP(session.openingFloat)} />
      {expected ? <DetailRow label="Efectivo esperado" value={formatCLP(expected)} /> : null}
      {session.countedCash == null ? null : (
        <DetailRow label="Efectivo contado" value={formatCLP(session.countedCash)} />
      )}
      <DetailRow
        label="Diferencia"
        value={
          variance.isBalanced ? 'Sin diferencia' : `${variance.label} · ${variance.absFormatted}`
        }
      />
      <DetailRow label="Abierta" value={formatDateTime(session.openedAt, undefined, zone)} />
      {session.closedAt ? (
        <DetailRow label="Cerrada" value={formatDateTime(session.closedAt, undefined, zone)} />
      ) : null}
      {session.closingNotes ? <DetailRow label="Notas" value={session.closingNotes} /> : null}
    </DetailCard>
  );
}

/**
 * Where the breakdown is blind, the methods with their counts and totals stay, but the overall
 * total and the note on tips go.
 */
function Collected({ sessionId }: { sessionId: string }) {
  const { data: breakdown } = useSessionPaymentBreakdown(sessionId);
  // Covers a breakdown that is still loading, one that failed to come and one without payments:
  // the heading never stands over an empty card.
  if (!breakdown?.items.length) return null;
  return (
    <View style={styles.collected}>
      <Text variant="caption" tone="muted">
        Cobrado por método
      </Text>
      <DetailCard>
        {breakdown.items.map(({ paymentMethodId, name, count, total }) => (
          <DetailRow
            key={paymentMethodId}
            label={`${name}  ·  ${count}`}
            value={formatCLP(total)}
          />
        ))}
        {breakdown.blind ? null : (
          <DetailRow label="Total cobrado" value={formatCLP(breakdown.totalCollected ?? 0)} />
        )}
      </DetailCard>
      {breakdown.blind ? null : <TipsIncluded />}
    </View>
  );
}

/**
 * The width is capped at 560 and centred, so that labels and amounts don't drift apart on a wide
 * screen.
 */
const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 560, alignSelf: 'center', gap: space.lg },
  verdict: { gap: space.xs, padding: space.lg, borderRadius: radius.lg, borderWidth: 1 },
  collected: { gap: space.sm },
});

/*
 * Loads the figures of the open till and shows them in a sheet, as a spinner until neither query
 * is loading. A failed query doesn't block the other part: Collected explains a missing breakdown,
 * and the cash card is left out.
 */
import { useCan } from '@/core/permissions/grants';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import { useSessionExpectedCash, useSessionPaymentBreakdown } from '@/domain/till/tillQueries';
import { useUnsentCash } from '@/domain/till/unsentCash';
import { FormSheet, Spinner, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { CashInDrawer } from './CashInDrawer';
import { Collected } from './Collected';

/** What the open till took so far, without closing it. */
export function ShiftSummarySheet({ onClose }: { onClose: () => void }) {
  const session = useSessionStore(({ activeSession }) => activeSession);
  // Undefined when no till is open.
  const tillId = session?.id;
  const canSeeCollected = useCan('POS_CLOSE_SESSION');
  // The breakdown belongs to those who may close the till; for others the query gets null in place
  // of the id.
  const breakdown = useSessionPaymentBreakdown(canSeeCollected ? tillId : null);
  const cash = useSessionExpectedCash(tillId);
  const unsentCash = useUnsentCash(tillId);
  return (
    <FormSheet title="Resumen del turno" onClose={onClose}>
      {breakdown.isLoading || cash.isLoading ? (
        <Spinner color={colors.text} />
      ) : (
        <>
          <Collected canSee={canSeeCollected} breakdown={breakdown.data} />
          {session && cash.data ? (
            <CashInDrawer session={session} cash={cash.data} unsentCash={unsentCash} />
          ) : null}
          <Text variant="caption" tone="faint">
            Resumen en vivo — no cierra la caja.
          </Text>
        </>
      )}
    </FormSheet>
  );
}

import { sinceText } from '@/core/dates/dates';
import { onServiceClock } from '@/core/dates/serviceClock';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { useSessionExpectedCash } from './tillQueries';

/** Below the expected cash while it can't be read again: it may be from before many sales. */
export function OldFiguresLine({ tillId }: { tillId: string }) {
  const { data, dataUpdatedAt, isError, failureCount } = useSessionExpectedCash(tillId);
  if (!data || !(isError || failureCount > 0)) return null;
  return (
    <Text variant="caption" style={{ color: colors.warning }}>
      {`Sin actualizar ${sinceText(onServiceClock(dataUpdatedAt))}: pueden faltar ventas`}
    </Text>
  );
}

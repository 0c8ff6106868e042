import { colors } from '@/ui/tokens';

/** A cashier that the service wants somebody to look at. */
type Flaggable = { flagged: boolean };

export const ALERT_BADGE = { label: 'Alerta', color: colors.danger };

export const countFlagged = (rows: readonly Flaggable[]) =>
  rows.filter(({ flagged }) => flagged).length;

/** Other bars have the chart's own colour. */
export const barColor = ({ flagged }: Flaggable) => (flagged ? colors.danger : undefined);

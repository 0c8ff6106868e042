/*
 * Warns that the listed orders may be out of date and offers to read them again. Only null hides
 * it: a since of 0 would still show the warning.
 */
import { sinceText } from '@/core/dates/dates';
import { Callout } from '@/ui';

type UnreadNoticeProps = {
  /** Null: the orders are up to date. */
  since: number | null;
  onRetry: () => void;
};

export const UnreadNotice = ({ since, onRetry }: UnreadNoticeProps) =>
  since === null ? null : (
    <Callout
      variant="warning"
      title={`Pedidos sin actualizar ${sinceText(since)}`}
      description="Pueden faltar pedidos nuevos, y los de la lista pueden haber cambiado."
      action={{ label: 'Actualizar', onPress: onRetry }}
    />
  );

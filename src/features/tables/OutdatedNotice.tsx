import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { Callout } from '@/ui';
import { RetryNotice } from './RetryNotice';

type OutdatedNoticeProps = { title: string; onRetry: () => void };

/** Without a network nobody can do anything about it, and for the whole outage the tables need its room. */
export function OutdatedNotice({ title, onRetry }: OutdatedNoticeProps) {
  const isOnline = useIsOnline();
  const notice = {
    title,
    description:
      'No se pudo verificar la lista completa de pedidos. Los datos anteriores pueden estar desactualizados.',
  };
  return isOnline ? (
    <RetryNotice {...notice} action="Actualizar cuentas" onPress={onRetry} />
  ) : (
    <Callout {...notice} variant="warning" startsFolded />
  );
}

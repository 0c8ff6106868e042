import { useOfflineSales } from '@/domain/sales/offline-queue/useOfflineSales';
import { useSessionStore } from '@/domain/till/sessionStore';
import { Callout } from '@/ui';

/** What this device sold without a network is in the drawer, and the server's figures know nothing of it. */
export function UnsentSalesWarning({ sessionId }: { sessionId: string }) {
  const isOwnTill = useSessionStore(({ activeSession }) => activeSession?.id === sessionId);
  const paid = useOfflineSales().sales.filter(({ total }) => total > 0);
  if (!isOwnTill || paid.length === 0) return null;
  return (
    <Callout
      variant="warning"
      title={paid.length === 1 ? '1 venta sin subir' : `${paid.length} ventas sin subir`}
      description="Lo que se cobró en efectivo ya está en el cajón, pero todavía no en lo esperado."
    />
  );
}

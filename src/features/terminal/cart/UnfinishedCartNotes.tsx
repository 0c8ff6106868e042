import { useShallow } from 'zustand/react/shallow';
import { useIsElsewhere } from '@/core/session/useIsElsewhere';
import { useKnownBranchName } from '@/domain/branches/branchNames';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Callout } from '@/ui';

/** Tells whoever has the device now which sales wait on it, and nothing of their people and sums. */
export function UnfinishedCartNotes() {
  const branchIds = useActiveOrderStore(
    useShallow(({ unfinished, tenantId }) => [
      ...new Set(
        unfinished.filter((one) => one.tenantId === tenantId).map(({ cart }) => cart.branchId),
      ),
    ]),
  );
  return branchIds.map((branchId) => <UnfinishedCartNote key={branchId} branchId={branchId} />);
}

function UnfinishedCartNote({ branchId }: { branchId: string | null }) {
  const isElsewhere = useIsElsewhere(branchId);
  const name = useKnownBranchName(branchId) ?? 'otra sucursal';
  return (
    <Callout
      variant="info"
      title={
        isElsewhere ? `Una venta de ${name} quedó a medias` : 'Otra venta de acá quedó a medias'
      }
      description={
        isElsewhere
          ? 'Vuelve al carrito cuando alguien trabaje ahí.'
          : 'Vuelve al carrito cuando termines esta.'
      }
    />
  );
}

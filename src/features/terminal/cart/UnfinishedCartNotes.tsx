/*
 * Lists the sales that were left unfinished on this device, one note for each branch. The ids come
 * from the cart store, and each note works out for itself whether its branch is another one and
 * whether it was deleted. A deleted branch turns the note into a warning with a way to discard the
 * sale, after a confirmation.
 */
import { useShallow } from 'zustand/react/shallow';
import { useCan } from '@/core/permissions/grants';
import { useIsElsewhere } from '@/core/session/useIsElsewhere';
import { useKnownBranchName } from '@/domain/branches/branchNames';
import { useBranches } from '@/domain/branches/branchQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { forgetUnfinishedAt } from '@/domain/sales/checkout/sale-record/unfinishedCart';
import { Callout, confirmDestructive } from '@/ui';

/** Tells whoever has the device now which sales wait on it, and nothing of their people and sums. */
export function UnfinishedCartNotes() {
  // Other tenants' sales are left out, and two sales of one branch share a note. The selector
  // builds a new array at each run, so it is compared by content to keep equal ids from counting
  // as a change.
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
  const isGone = useIsGone(branchId);
  // A sale without a branch cannot be discarded here and gets the plain note.
  if (branchId && isGone) {
    return (
      <Callout
        variant="warning"
        title={`Una venta de ${name} quedó a medias`}
        description="Eliminaron esa sucursal: solo se puede terminar si la restauran."
        action={{ label: 'Descartar', onPress: () => askToForget(branchId) }}
      />
    );
  }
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

/** Whoever may delete branches sees all that are left, and decides what becomes of the sale. */
function useIsGone(branchId: string | null): boolean {
  const isElsewhere = useIsElsewhere(branchId);
  const decides = useCan('BRANCH_DELETE');
  const { data } = useBranches({}, isElsewhere && decides);
  const branches = data?.items ?? [];
  // An empty list means that nothing is known yet. Without the length check, every() would be true
  // for it and call each branch deleted while the list is loading.
  return (
    isElsewhere && decides && branches.length > 0 && branches.every(({ id }) => id !== branchId)
  );
}

const askToForget = (branchId: string) =>
  confirmDestructive({
    title: '¿Descartar esta venta?',
    message: 'Lo que el cliente ya haya pagado queda registrado en su orden.',
    confirmLabel: 'Descartar',
    // Forgetting goes by branch, as the notes do, and not by single sale.
    onConfirm: () => forgetUnfinishedAt(branchId),
  });

import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { formatQuantity } from '@/core/text/quantity';
import { useInventory } from '@/domain/stock/branch-stock/branchStockQueries';
import { variantTitle } from '@/domain/stock/branch-stock/variantTitle';
import { PickedContextBar } from '@/domain/stock/inventory/picker/PickedContextBar';
import { ListPage } from '@/shell/pages/ListPage';
import { PlainPage } from '@/shell/pages/PlainPage';
import { LIST_PAGE_LIMIT, ListRow } from '@/ui';
import { PerBranchNotice } from '../PerBranchNotice';
import { useIsStockPerBranch } from '../useIsStockPerBranch';
import { TransferForm } from './TransferForm';

export function TransfersPage() {
  const branchId = useCurrentBranchId();
  const isPerBranch = useIsStockPerBranch();
  // Another branch has other goods, and what was begun for this one ends with it.
  if (isPerBranch && branchId) return <TransfersInner key={branchId} sourceId={branchId} />;
  return (
    <PerBranchNotice
      title="Transferencias"
      description="Entre sucursales"
      icon={ArrowLeftRight}
      text="Las transferencias requieren inventario por sucursal (multi-local)."
    />
  );
}

function TransfersInner({ sourceId }: { sourceId: string }) {
  const query = useInventory(sourceId, LIST_PAGE_LIMIT);
  const [pickedId, setPickedId] = useState<string | null>(null);
  const rows = query.data?.items;
  const picked = rows?.find(({ id }) => id === pickedId);
  const clear = () => setPickedId(null);
  if (!picked) {
    return (
      <ListPage
        title="Transferencias"
        description="Elegí una variante"
        query={query}
        rows={rows}
        separator="fullLine"
        renderRow={(row) => (
          <ListRow
            title={variantTitle(row)}
            subtitle={row.variantSku || '—'}
            value={formatQuantity(row.quantityOnHand)}
            onPress={() => setPickedId(row.id)}
          />
        )}
        errorLabel="No se pudo cargar el stock."
        emptyLabel="Sin existencias para transferir."
        emptyIcon={ArrowLeftRight}
      />
    );
  }
  return (
    <PlainPage isForm title="Transferencias" description="Completá la transferencia">
      <PickedContextBar
        name={variantTitle(picked)}
        detail={`${formatQuantity(picked.quantityOnHand)} disponibles ${query.isRefetchError ? 'antes' : 'acá'}`}
        onChange={clear}
      />
      <TransferForm source={{ branchId: sourceId, row: picked, reading: query }} onDone={clear} />
    </PlainPage>
  );
}

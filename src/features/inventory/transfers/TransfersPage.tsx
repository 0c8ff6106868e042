/*
 * Leads through a transfer in two steps: a searchable list of the branch's variants, then a form
 * for the picked one. Both need stock counted per branch and a current branch; otherwise a notice
 * takes their place. Search and pick live in useTransferSource, and whether it yields a picked row
 * decides which step shows.
 */
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { formatQuantity } from '@/core/text/quantity';
import { variantTitle } from '@/domain/stock/branch-stock/variantTitle';
import { PickedContextBar } from '@/domain/stock/inventory/picker/PickedContextBar';
import { ListPage } from '@/shell/pages/ListPage';
import { PlainPage } from '@/shell/pages/PlainPage';
import { ListRow } from '@/ui';
import { PerBranchNotice } from '../PerBranchNotice';
import { useIsStockPerBranch } from '../useIsStockPerBranch';
import { TransferForm } from './TransferForm';
import { useTransferSource } from './useTransferSource';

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
  const { query, rows, search, setSearch, picked, pick, clear, finish } =
    useTransferSource(sourceId);
  // This is also where the page falls back to when the picked row is no longer among the rows
  // read. The form is unmounted then, and what was typed in it is gone.
  if (!picked) {
    return (
      <ListPage
        title="Transferencias"
        description="Elegí una variante"
        query={query}
        rows={rows}
        separator="fullLine"
        search={{
          label: 'Buscar por nombre o SKU',
          text: search,
          onChange: setSearch,
          emptyLabel: 'Ninguna variante coincide con esa búsqueda.',
        }}
        scrollResetKey={search}
        renderRow={(row) => (
          <ListRow
            title={variantTitle(row)}
            subtitle={row.variantSku || '—'}
            value={formatQuantity(row.quantityOnHand)}
            onPress={() => pick(row)}
          />
        )}
        errorLabel="No se pudo cargar el stock."
        emptyLabel="Sin existencias para transferir."
        emptyIcon={ArrowLeftRight}
      />
    );
  }
  // The form gets the very query that the row came from, so reading again from there brings a new
  // count down through picked. Changing the variant keeps the search, to pick a neighbour from the
  // same matches, while a finished transfer empties it too.
  return (
    <PlainPage isForm title="Transferencias" description="Completá la transferencia">
      <PickedContextBar
        name={variantTitle(picked)}
        detail={`${formatQuantity(picked.quantityOnHand)} disponibles ${query.isRefetchError ? 'antes' : 'acá'}`}
        onChange={clear}
      />
      <TransferForm source={{ branchId: sourceId, row: picked, reading: query }} onDone={finish} />
    </PlainPage>
  );
}

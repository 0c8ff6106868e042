/*
 * Draws the form that sends a picked variant to another branch. Fields, checks and the sending
 * itself belong to useTransferStock; the component adds the possible destinations and decides when
 * the button is off. While the count at hand can't be relied on, the same button reads the stock
 * again instead of sending.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { formatQuantity } from '@/core/text/quantity';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useBranches } from '@/domain/branches/branchQueries';
import {
  Button,
  Callout,
  ChipGroup,
  FailureNote,
  QuantityField,
  StateView,
  Text,
  TextField,
} from '@/ui';
import { StockAnchor } from '../adjust/StockAnchor';
import { type TransferSource, useTransferStock } from './useTransferStock';

type TransferFormProps = { source: TransferSource; onDone: () => void };

export function TransferForm({ source, onDone }: TransferFormProps) {
  // The warning quotes stockBefore, read as the last attempt began, while the anchor on top shows
  // the row's present count. 28 in the one and 8 in the other tell that a transfer of 20 went
  // through.
  const { fields, change, failure, isUncertain, stockBefore, isStockOld, isPending, submit } =
    useTransferStock(source, onDone);
  // The button changes its meaning with isStockOld. It is held off just after such a change, so
  // that a tap meant for reading again doesn't send goods, or the other way round.
  const hasNewButton = useChangedJustNow(isStockOld);
  const branches = useBranches();
  // A branch is no destination for itself. Until the branches have been read the list is empty,
  // which keeps the button off as well.
  const targets = (branches.data?.items ?? []).filter(({ id }) => id !== source.branchId);
  const mayTransfer = useCan(PERMISSIONS.INVENTORY_TRANSFER);
  // The same flag takes submit from the keyboard's enter key in both fields, which would otherwise
  // get past the disabled button. A destination not yet chosen isn't tested here, since submit
  // refuses that in words.
  const isOff = hasNewButton || targets.length === 0 || !mayTransfer;
  return (
    <>
      <StockAnchor
        label={isStockOld ? 'Antes había' : 'Disponible acá'}
        quantity={source.row.quantityOnHand}
      />
      <StateView
        loading={branches.isLoading}
        skeletonRows={1}
        error={branches.isLoadingError}
        errorLabel="No se pudieron cargar las sucursales."
        onRetry={() => void branches.refetch()}
      >
        {targets.length > 0 ? (
          <ChipGroup
            label="Sucursal destino"
            value={fields.branchId}
            options={targets.map(({ id, name }) => ({ value: id, label: name }))}
            disabled={isPending}
            onChange={(branchId) => change({ branchId })}
          />
        ) : (
          <Text variant="caption" tone="danger">
            No hay otra sucursal destino.
          </Text>
        )}
      </StateView>
      <QuantityField
        label="Cantidad"
        placeholder="Ej. 5"
        // Nothing tells whether a variant is sold by weight.
        unit=""
        inParts
        editable={!isPending}
        value={fields.quantity}
        onChangeText={(quantity) => change({ quantity })}
        onSubmitEditing={isOff ? undefined : submit}
      />
      <TextField
        label="Motivo"
        placeholder="Opcional"
        editable={!isPending}
        value={fields.reason}
        onChangeText={(reason) => change({ reason })}
        onSubmitEditing={isOff ? undefined : submit}
      />
      <FailureNote failure={failure} />
      {isUncertain ? (
        <Callout
          variant="warning"
          title="Puede que la transferencia se haya hecho"
          description={`La respuesta no llegó. Acá había ${formatQuantity(stockBefore)}: si ahora hay menos, no la repitas.`}
        />
      ) : null}
      <Button
        title={isStockOld ? 'Ver cuánto hay ahora' : 'Transferir'}
        loading={isPending || (isStockOld && source.reading.isFetching)}
        disabled={isOff}
        onPress={submit}
      />
    </>
  );
}

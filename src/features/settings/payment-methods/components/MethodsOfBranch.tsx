/*
 * Shows a switch for each method the branch can offer and, for those switched on, a button that
 * opens the surcharge settings. The catalogue query is handed to `useBranchMethods`, which returns
 * the rows with the loading and error state of the list. Switches show what the row says and keep
 * no value of their own; a failed write ends in a toast.
 */
import Store from 'lucide-react-native/icons/store';
import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { SurchargeSheet } from '@/domain/sales/payments/methods/SurchargeSheet';
import { useBranchMethods } from '@/domain/sales/payments/methods/useBranchMethods';
import { Button, Card, FormSection, StateView, SwitchRow, Text } from '@/ui';
import { space } from '@/ui/tokens';

type MethodsOfBranchProps = { branchId: string; canEdit: boolean };

export function MethodsOfBranch({ branchId, canEdit }: MethodsOfBranchProps) {
  const catalogue = usePosPaymentMethods();
  // `setEnabled` is called with the whole row, not an id. A row whose `branch` is missing shows as
  // switched off.
  const { rows, setEnabled, ...reading } = useBranchMethods(branchId, catalogue);
  // One runner for all rows: while one switch is being written, every switch is disabled.
  const { run, isRunning } = useOneAtATime();
  // Keeps the id and not the row, so the open sheet is given the current row after each refresh.
  const [surchargedId, setSurchargedId] = useState<string | null>(null);
  // Undefined when nothing is chosen, and also when the chosen method has left the rows; the sheet
  // then goes away by itself.
  const surcharged = rows.find(({ catalog }) => catalog.id === surchargedId);
  return (
    <FormSection icon={Store} title="En esta sucursal">
      <StateView
        loading={reading.isLoading}
        skeletonRows={3}
        error={reading.isError}
        errorLabel="No se pudieron cargar los métodos de esta sucursal."
        onRetry={() => void reading.refetch()}
      >
        {rows.length === 0 ? (
          <Text variant="caption" tone="muted">
            No hay métodos activos en el catálogo. Activa o crea uno para poder ofrecerlo al cobrar.
          </Text>
        ) : null}
        {rows.map((row) => (
          <Card key={row.catalog.id} style={{ gap: space.md }}>
            <SwitchRow
              label={row.catalog.name}
              hint={
                row.branch?.surchargeEnabled ? 'Con recargo al cliente' : 'Disponible al cobrar'
              }
              value={row.branch?.isEnabled ?? false}
              disabled={isRunning || !canEdit}
              onValueChange={(isOn) => void run(() => setEnabled(row, isOn).catch(showErrorToast))}
            />
            {row.branch?.isEnabled && canEdit ? (
              <Button
                title="Configurar recargo"
                aria-label={`Configurar recargo de ${row.catalog.name}`}
                variant="secondary"
                size="md"
                fullWidth={false}
                style={{ alignSelf: 'flex-start' }}
                onPress={() => setSurchargedId(row.catalog.id)}
              />
            ) : null}
          </Card>
        ))}
      </StateView>
      {surcharged ? (
        <SurchargeSheet
          key={surcharged.catalog.id}
          branchId={branchId}
          row={surcharged}
          onClose={() => setSurchargedId(null)}
        />
      ) : null}
    </FormSection>
  );
}

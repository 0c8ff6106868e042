/*
 * Lists the payment methods for the counter, each with a switch and, once accepted, a button for
 * its surcharge. Acceptance is changed through the step state; surcharges are edited in a sheet
 * that this component opens and closes. Closing the sheet also refreshes the setup status of the
 * branch.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { SurchargeSheet } from '@/domain/sales/payments/methods/SurchargeSheet';
import { Button, FormSkeleton, StateView, SwitchRow, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { PaymentsPreview } from '../previews/PaymentsPreview';
import { useRefreshBranchSetup } from '../useRefreshBranchSetup';
import type { PaymentsStepState } from './useBranchSetupPaymentsStep';

export function PaymentsStep({ step, branchId }: { step: PaymentsStepState; branchId: string }) {
  const refreshStatus = useRefreshBranchSetup(branchId);
  // Holds the id and not the row, so the open sheet gets the current version of the method
  // whenever the list changes. Null means that no sheet is open.
  const [surchargedId, setSurchargedId] = useState<string | null>(null);
  if (step.isLoading) return <FormSkeleton />;
  if (step.isError) {
    return <StateView error errorLabel="No se pudieron cargar los métodos de pago." />;
  }
  // If the id is null or its method has left the list, nothing is found and the sheet isn't drawn.
  // The sheet's key is the method id, so it starts afresh for another method.
  const surcharged = step.methods.find(({ catalog }) => catalog.id === surchargedId);
  const accepted = step.methods.filter((method) => method.accepted);
  return (
    <>
      <PaymentsPreview names={accepted.map(({ catalog }) => catalog.name)} />
      <View style={{ gap: space.xs }}>
        <Text variant="label" tone="muted">
          En el mostrador
        </Text>
        <Text variant="caption" tone="muted">
          Activá los medios que vas a ofrecer al cobrar en el local.
        </Text>
      </View>
      {step.methods.map((method) => (
        <View key={method.catalog.id}>
          <SwitchRow
            label={method.catalog.name}
            hint={method.hasSurcharge ? 'Con recargo al cliente' : 'Disponible al cobrar'}
            value={method.accepted}
            disabled={step.isSaving}
            onValueChange={(isOn) => void step.setAccepted(method, isOn)}
          />
          {method.accepted ? (
            <Button
              title={method.hasSurcharge ? 'Editar recargo' : 'Configurar recargo'}
              aria-label={`${method.hasSurcharge ? 'Editar' : 'Configurar'} recargo de ${method.catalog.name}`}
              variant="ghost"
              size="md"
              fullWidth={false}
              style={{ alignSelf: 'flex-start' }}
              onPress={() => setSurchargedId(method.catalog.id)}
            />
          ) : null}
        </View>
      ))}
      {surcharged ? (
        <SurchargeSheet
          key={surcharged.catalog.id}
          branchId={branchId}
          row={surcharged}
          onClose={() => {
            setSurchargedId(null);
            // Runs on each close, whether or not a surcharge was saved, because onClose brings no
            // outcome with it.
            void refreshStatus();
          }}
        />
      ) : null}
    </>
  );
}

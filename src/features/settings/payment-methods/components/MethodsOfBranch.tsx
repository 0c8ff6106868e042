import Store from 'lucide-react-native/icons/store';
import { useState } from 'react';
import { View } from 'react-native';
import { SurchargeSheet } from '@/domain/branches/payment-methods/SurchargeSheet';
import { Button, FormSection, StateView, SwitchRow, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { useBranchMethods } from '../useBranchMethods';

type MethodsOfBranchProps = { branchId: string; canEdit: boolean };

export function MethodsOfBranch({ branchId, canEdit }: MethodsOfBranchProps) {
  const { merged, toggle, isMutating, ...reading } = useBranchMethods(branchId);
  const [surchargedId, setSurchargedId] = useState<string | null>(null);
  const surcharged = merged.find(({ catalog }) => catalog.id === surchargedId);
  return (
    <FormSection icon={Store} title="En esta sucursal">
      <StateView
        loading={reading.isLoading}
        skeletonRows={3}
        error={reading.isError}
        errorLabel="No se pudieron cargar los métodos de esta sucursal."
        onRetry={() => void reading.refetch()}
      >
        {merged.length === 0 ? (
          <Text variant="caption" tone="muted">
            No hay métodos activos en el catálogo. Activa o crea uno para poder ofrecerlo al cobrar.
          </Text>
        ) : null}
        {merged.map((row) => (
          <View key={row.catalog.id} style={{ gap: space.sm }}>
            <SwitchRow
              label={row.catalog.name}
              hint={
                row.branch?.surchargeEnabled ? 'Con recargo al cliente' : 'Disponible al cobrar'
              }
              value={row.branch?.isEnabled ?? false}
              disabled={isMutating || !canEdit}
              onValueChange={(isOn) => void toggle(row, isOn)}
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
          </View>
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

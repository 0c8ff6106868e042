/*
 * Sets how many choices the price includes: a count of the group's own, or a pool shared with
 * other groups. Choosing a pool hides the count, clearing it brings the count back, and in
 * ingredient mode a notice replaces both.
 */
import Gift from 'lucide-react-native/icons/gift';
import { Callout, FormSection, QuantityField, Select, Text } from '@/ui';
import type { ModifierAssignForm } from '../useModifierAssignForm';

/**
 * `value` is what gets stored as the form's `creditPoolId`.
 */
export type PoolOption = { value: string; label: string };

type IncludedSectionProps = { form: ModifierAssignForm; poolOptions: readonly PoolOption[] };

export function IncludedSection({ form, poolOptions }: IncludedSectionProps) {
  // The typed count isn't cleared when a pool is chosen, only hidden, and `readAssignment` still
  // sends it along with the pool.
  const { ingredientMode, creditPoolId, freeIncluded } = form.fields;
  // Nothing is reset in the form here. It is `readAssignment` that sends 0 and no pool in this
  // mode, which is why the notice speaks of saving.
  if (ingredientMode) {
    return (
      <Callout
        title="Quitar ingredientes no tiene recargo"
        description="No se aplican incluidos ni créditos compartidos. Al guardar en este modo se desvincula cualquier cupo anterior. La receta base no cambia."
      />
    );
  }
  return (
    <FormSection icon={Gift} title="Incluidos en el precio">
      {poolOptions.length > 0 ? (
        <Select
          label="Cómo se cuentan los incluidos"
          placeholder="Cupo propio de este grupo"
          allowClear
          value={creditPoolId}
          options={poolOptions}
          onChange={(chosen) => form.change({ creditPoolId: chosen })}
        />
      ) : null}
      {creditPoolId ? (
        <Callout
          title="Incluidos compartidos"
          description="Este grupo y los demás vinculados comparten un máximo de elecciones incluidas. Al alcanzar el límite no se pueden agregar más; no se cobra un excedente."
        />
      ) : (
        <>
          <QuantityField
            label="Opciones incluidas sin recargo"
            unit="unidad"
            value={freeIncluded}
            onChangeText={(text) => form.change({ freeIncluded: text })}
          />
          <Text variant="caption" tone="muted">
            0: ninguna incluida por esta regla. Las demás usan el recargo configurado en cada
            opción.
          </Text>
        </>
      )}
    </FormSection>
  );
}

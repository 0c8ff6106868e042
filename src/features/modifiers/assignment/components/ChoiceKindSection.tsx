/*
 * Chooses between adding options and taking ingredients out, with a hint that follows the choice.
 * The form keeps this as the boolean `ingredientMode`, turned into a chip value and back here.
 */
import ListChecks from 'lucide-react-native/icons/list-checks';
import { ChipGroup, FormSection, Text } from '@/ui';
import type { ModifierAssignForm } from '../useModifierAssignForm';

export function ChoiceKindSection({ form }: { form: ModifierAssignForm }) {
  const { ingredientMode } = form.fields;
  return (
    <FormSection icon={ListChecks} title="Tipo de elección">
      <ChipGroup
        label="Al elegir una opción"
        value={ingredientMode ? 'remove' : 'add'}
        options={KINDS}
        onChange={(kind) => form.change({ ingredientMode: kind === 'remove' })}
        collapseOnSelect
        initialExpanded={false}
      />
      <Text variant="caption" tone="muted">
        {ingredientMode
          ? REMOVAL_HINT
          : 'El cliente elige opciones como salsas, acompañamientos o extras.'}
      </Text>
    </FormSection>
  );
}

/**
 * The values are compared by name in the component above, so "remove" has to change in both
 * places.
 */
const KINDS = [
  { value: 'add', label: 'Agregar o elegir' },
  { value: 'remove', label: 'Quitar ingredientes' },
] as const;

const REMOVAL_HINT =
  'El cliente marca lo que no quiere. Usa nombres como «Cebolla»: cocina recibirá «SIN Cebolla». Esto no edita la receta base.';

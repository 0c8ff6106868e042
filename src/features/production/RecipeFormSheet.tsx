/*
 * Collects a new recipe in a form: a name, a note and two groups of lines, one for what goes in
 * and one for what comes out. The draft hook holds the values, the pending state and the error,
 * and the form passes each change on to it. Adding a line takes two steps, since the button first
 * tells the draft which role is wanted and the item picker, in a nested full-screen sheet, then
 * adds the chosen item.
 */
import Plus from 'lucide-react-native/icons/plus';
import { View } from 'react-native';
import { ItemPicker } from '@/domain/stock/inventory/picker/ItemPicker';
import { Button, FormSheet, Text, TextField } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { LineFields } from './components/LineFields';
import { useRecipeDraft } from './useRecipeDraft';

/**
 * One entry drives a whole group: its heading, its button, the filter on the lines and the
 * picker's title. The const assertion keeps the roles as literal types instead of plain strings.
 */
const ROLES = [
  { role: 'INPUT', title: 'Insumos (se descuentan)', add: 'Agregar insumo', pick: 'Elegí insumo' },
  {
    role: 'OUTPUT',
    title: 'Resultados (se suman)',
    add: 'Agregar resultado',
    pick: 'Elegí resultado',
  },
] as const;

/** A new recipe: what one batch uses up, and what it yields. */
export function RecipeFormSheet({ onClose }: { onClose: () => void }) {
  const draft = useRecipeDraft(onClose);
  // Undefined while the draft is picking for no role, and that is what keeps the nested sheet
  // hidden.
  const picking = ROLES.find(({ role }) => role === draft.pickingFor);

  // Positions are counted after filtering by role, so the first output has position 0 even below
  // three inputs. Changes and removals name a line by its item's id, not by its position.
  return (
    <FormSheet
      title="Nueva receta"
      sheets={
        <FormSheet
          fullScreen
          visible={picking !== undefined}
          title={picking?.pick ?? ''}
          onClose={() => draft.pickFor(null)}
        >
          <ItemPicker onPick={draft.add} />
        </FormSheet>
      }
      hasWork={draft.lines.length > 0}
      onClose={onClose}
    >
      <TextField
        label="Nombre"
        placeholder="Ej. Salsa base"
        editable={!draft.isPending}
        value={draft.name}
        onChangeText={draft.setName}
      />
      <TextField
        label="Nota"
        placeholder="Opcional"
        editable={!draft.isPending}
        value={draft.note}
        onChangeText={draft.setNote}
      />
      {ROLES.map(({ role, title, add }) => (
        <View key={role} role="group" aria-label={title} style={{ gap: space.sm }}>
          <Text variant="label" tone="muted">
            {title}
          </Text>
          {draft.lines
            .filter((line) => line.role === role)
            .map(({ item, quantity }, position) => (
              <LineFields
                key={item.id}
                item={item}
                quantity={quantity}
                position={position}
                isBusy={draft.isPending}
                onChange={(typed) => draft.setQuantity(item.id, typed)}
                onRemove={() => draft.remove(item.id)}
              />
            ))}
          <Button
            title={add}
            variant="ghost"
            leading={<Plus size={18} color={colors.accent} />}
            disabled={draft.isPending}
            onPress={() => draft.pickFor(role)}
          />
        </View>
      ))}
      {draft.error ? (
        <Text role="alert" variant="caption" tone="danger">
          {draft.error}
        </Text>
      ) : null}
      <Button title="Crear receta" loading={draft.isPending} onPress={draft.submit} />
    </FormSheet>
  );
}

/*
 * Edits the name, description, kitchen order and availability of a modifier group, for a new group
 * or an existing one. The presence of `group` in the props selects the titles, the hint at the
 * top, the focus and whether deletion is offered. The hook gets the same props and returns the
 * fields and the actions, which the catalog sheet and the inputs share. Options are not edited
 * here, and the submit label announces them as what follows.
 */
import Eye from 'lucide-react-native/icons/eye';
import Layers from 'lucide-react-native/icons/layers';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import { CatalogFormSheet } from '@/domain/catalog/forms/CatalogFormSheet';
import {
  Callout,
  FormCollapsible,
  FormSection,
  MoneyTextField,
  SwitchRow,
  Text,
  TextField,
} from '@/ui';
import { type ModifierGroupFormProps, useModifierGroupForm } from './useModifierGroupForm';

/**
 * For a new group, `deletion` is undefined, as there is nothing to delete yet. The name takes the
 * focus only then, so opening an existing group doesn't start with typing. The two collapsible
 * sections start open when they hold something other than the usual value: a priority that isn't
 * exactly "1", or a group that is inactive. That way an unusual setting isn't hidden behind a
 * closed heading.
 */
export function GroupFormSheet(props: ModifierGroupFormProps) {
  const { group, onClose } = props;
  // `fields` and `change` serve the inputs, and what remains is handed whole to the sheet.
  // `submit` is part of it and is also run from the keyboard by the name and priority fields.
  const { fields, change, ...form } = useModifierGroupForm(props);
  return (
    <CatalogFormSheet
      title={group ? 'Editar grupo' : 'Nuevo grupo'}
      submitLabel={group ? 'Guardar y ver opciones' : 'Continuar: agregar opciones'}
      form={form}
      deletion={group && DELETION}
      onClose={onClose}
    >
      <Callout {...(group ? SHARED_GROUP : FIRST_STEP)} />
      <FormSection icon={Layers} title="Nombre del grupo">
        <TextField
          label="Nombre*"
          placeholder="Ej. Salsas o agregados"
          autoFocus={!group}
          value={fields.name}
          onChangeText={(name) => change({ name })}
          onSubmitEditing={form.submit}
        />
        <TextField
          label="Descripción · opcional"
          placeholder="Opcional"
          multiline
          value={fields.description}
          onChangeText={(description) => change({ description })}
        />
      </FormSection>
      <FormCollapsible
        icon={ReceiptText}
        title="Orden en cocina · opcional"
        defaultOpen={fields.ticketPriority !== '1'}
      >
        <MoneyTextField
          label="Prioridad de impresión"
          placeholder="1"
          value={fields.ticketPriority}
          onChangeText={(ticketPriority) => change({ ticketPriority })}
          onSubmitEditing={form.submit}
        />
        <Text variant="caption" tone="faint">
          Orden en que las opciones elegidas se imprimen en la comanda. 1 = junto al producto; mayor
          = renglón aparte.
        </Text>
      </FormCollapsible>
      <FormCollapsible icon={Eye} title="Disponibilidad del grupo" defaultOpen={!fields.isActive}>
        <SwitchRow
          label="Grupo activo"
          hint="Disponible para asignar a productos (desactivalo para ocultarlo sin borrar)"
          value={fields.isActive}
          onValueChange={(isActive) => change({ isActive })}
        />
      </FormCollapsible>
    </CatalogFormSheet>
  );
}

/**
 * Shown for a new group, where the user could expect to set limits that belong to each product's
 * assignment.
 */
const FIRST_STEP = {
  title: 'Primero, reúne opciones parecidas',
  description:
    'Ejemplo: crea «Salsas» y después agrega «Ketchup» y «Mayonesa». Aquí todavía no defines cuántas puede elegir el cliente.',
};

/**
 * Shown for an existing group, because a change reaches each product that uses it.
 */
const SHARED_GROUP = {
  title: 'Editas un grupo compartido',
  description:
    'Este grupo puede usarse en varios productos. Sus opciones se editan al volver a la lista del grupo.',
};

/**
 * The message names what goes with the group, as the effect reaches further than the sheet shows.
 */
const DELETION = {
  title: 'Eliminar grupo',
  message:
    'Se van también sus opciones, y los productos que lo tenían asignado dejan de ofrecerlo al vender.',
};

/*
 * Shows the sheet in which a branch is created or edited. useBranchForm holds the fields and does
 * the work; each input hands back only its own change, and what is left of the form goes to
 * RecordActions for submitting and deleting. The open tills are read alongside, and alter two
 * texts: the hint under the active switch and the message of the deletion.
 */
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { Branch } from '@/domain/branches/types';
import { useAllOpenSessions } from '@/domain/till/tillQueries';
import { ChipGroup, FormSheet, RecordActions, SwitchRow, Text, TextField } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { AddressFields, PhoneField } from './components/ContactFields';
import { PublicAddressNote } from './components/PublicAddressNote';
import { useBranchForm } from './useBranchForm';

/**
 * Whether branch is there decides the title, the label of the button, whether tills are asked for
 * and whether a deletion can be offered.
 */
type BranchFormSheetProps = {
  /** Missing for a new one. */
  branch?: Branch;
  /**
   * Serves two callers: the sheet itself and useBranchForm, which gets it as its second argument.
   */
  onClose: () => void;
  /**
   * Gets the id of the new branch; the list page uses it to open the set-up.
   */
  onCreated?: (branchId: string) => void;
};

export function BranchFormSheet({ branch, onClose, onCreated }: BranchFormSheetProps) {
  // What remains in form includes isChanged, which tells the sheet that there is work to lose.
  const { fields, change, ...form } = useBranchForm(branch, onClose, onCreated);
  const mayDelete = useCan(PERMISSIONS.BRANCH_DELETE);
  const seesTills = useCan(PERMISSIONS.POS_VIEW_ALL_SESSIONS);
  // Asked for only when an existing branch is edited by somebody who may see all the sessions.
  const openTills = useAllOpenSessions(branch !== undefined && seesTills).data;
  // Undefined as long as there is no list, which reads as no known till: the usual hint and the
  // usual deletion message are shown.
  const hasOpenTill = openTills?.some(({ locationId }) => locationId === branch?.id);
  return (
    <FormSheet
      title={branch ? 'Editar sucursal' : 'Nueva sucursal'}
      hasWork={form.isChanged}
      onClose={onClose}
    >
      <TextField
        label="Nombre*"
        placeholder="Ej. Sucursal Centro"
        autoFocus
        autoCapitalize="words"
        value={fields.name}
        onChangeText={(name) => change({ name })}
      />
      <TextField
        label="Código"
        placeholder="Opcional"
        autoCapitalize="characters"
        value={fields.code}
        onChangeText={(code) => change({ code })}
      />
      <AddressFields
        fields={fields}
        change={change}
        beside={
          <TextField
            label="Región"
            placeholder="Opcional"
            value={fields.region}
            onChangeText={(region) => change({ region })}
          />
        }
      />
      <ChipGroup
        label="País"
        value={fields.country}
        options={COUNTRIES}
        onChange={(country) => change({ country })}
      />
      <PhoneField value={fields.phone} onChange={(phone) => change({ phone })} />
      <TextField
        label="Email"
        placeholder="Opcional"
        keyboardType="email-address"
        autoCapitalize="none"
        value={fields.email}
        onChangeText={(email) => change({ email })}
      />
      <SwitchRow
        label="Sucursal activa"
        hint={!fields.isActive && hasOpenTill ? OPEN_TILL : 'Desactivala para ocultarla sin borrar'}
        value={fields.isActive}
        onValueChange={(isActive) => change({ isActive })}
      />
      <SwitchRow
        label="Abierta"
        hint="Operando ahora"
        value={fields.isOpen}
        onValueChange={(isOpen) => change({ isOpen })}
      />
      <View style={styles.address}>
        <TextField
          label="Dirección pública"
          placeholder="centro"
          autoCapitalize="none"
          autoCorrect={false}
          value={fields.slug}
          onChangeText={(slug) => change({ slug })}
        />
        <PublicAddressNote slug={fields.slug} />
      </View>
      <SwitchRow
        label="Mostrar en internet"
        hint="Los buscadores van a poder encontrar esta sucursal"
        value={fields.storefrontEnabled}
        onValueChange={(storefrontEnabled) => change({ storefrontEnabled })}
      />
      {fields.storefrontEnabled && !fields.slug.trim() ? (
        <Text variant="caption" aria-live="polite" style={styles.warning}>
          Falta la dirección: hasta que la completes, esta sucursal no va a aparecer en internet.
        </Text>
      ) : null}
      <RecordActions
        submitLabel={branch ? 'Guardar cambios' : 'Crear sucursal'}
        form={form}
        deletion={branch && mayDelete && (hasOpenTill ? DELETION_WITH_TILL : DELETION)}
      />
    </FormSheet>
  );
}

/**
 * Declared below the component, which works because it is read on render, when the module has
 * already run through. The const assertion keeps the values as the literals 'CL' and 'BO' for the
 * type checker.
 */
const COUNTRIES = [
  { value: 'CL', label: 'Chile' },
  { value: 'BO', label: 'Bolivia' },
] as const;

/**
 * Offered for an existing branch to people with the permission to delete. An open till doesn't
 * take the deletion away; it only swaps this message for the longer one.
 */
const DELETION = {
  title: 'Eliminar sucursal',
  message:
    'Se va con su configuración, sus impresoras y su historial. Los pedidos y ventas ya hechos quedan, pero la sucursal deja de aparecer en el resto de la app.',
};

/** Whoever works in the branch couldn't get back to it. */
const OPEN_TILL = 'Tiene una caja abierta, y su efectivo quedaría sin contar: cerrala antes.';

/**
 * Keeps the title and puts the warning in front of the usual message. It is built while the module
 * loads, so it has to stay below OPEN_TILL and DELETION: reading a const before its declaration
 * throws.
 */
const DELETION_WITH_TILL = { ...DELETION, message: `${OPEN_TILL} ${DELETION.message}` };

/**
 * warning colours the note for a branch that is to be shown on the internet without an address. A
 * slug of blanks counts as missing, because it is trimmed first.
 */
const styles = StyleSheet.create({
  address: { gap: space.xs },
  warning: { color: colors.warning },
});

/*
 * Draws the fields for a new customer: an email, which is required, and an optional name and
 * phone. It keeps no state, since values, changes and the create action all come from the form
 * object, so what was typed outlives this view when the user goes back to the search.
 */
import { StyleSheet, View } from 'react-native';
import { Button, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import type { useNewCustomer } from './useNewCustomer';

/**
 * Taken from the hook's return type, so a change there shows up here as a type error.
 */
type NewCustomerFormProps = { form: ReturnType<typeof useNewCustomer>; onBack: () => void };

export function NewCustomerForm({ form, onBack }: NewCustomerFormProps) {
  const { fields, change } = form;
  // Submitting from the keyboard calls create in any field, even while the button is disabled;
  // create itself turns down an invalid email or a second call.
  return (
    <>
      <TextField
        accessibilityLabel="Email"
        placeholder="Email (obligatorio)"
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus
        value={fields.email}
        onChangeText={(email) => change({ email })}
        onSubmitEditing={form.create}
      />
      <TextField
        accessibilityLabel="Nombre"
        placeholder="Nombre (opcional)"
        value={fields.firstName}
        onChangeText={(firstName) => change({ firstName })}
        onSubmitEditing={form.create}
      />
      <TextField
        accessibilityLabel="Teléfono"
        placeholder="Teléfono (opcional)"
        keyboardType="phone-pad"
        value={fields.phone}
        onChangeText={(phone) => change({ phone })}
        onSubmitEditing={form.create}
      />
      <View style={styles.row}>
        <Button title="Volver" variant="secondary" fullWidth={false} onPress={onBack} />
        <Button
          title="Crear y asignar"
          loading={form.isPending}
          disabled={!form.canCreate}
          style={styles.main}
          onPress={form.create}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  main: { flex: 1 },
});

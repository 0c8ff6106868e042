/*
 * Draws the form that creates or changes the account's password and keeps no state of its own.
 * Everything comes in through `password`: typed text goes back through its setters, and the form,
 * the keyboard of the new password field and the button all end in the same `save`. An account
 * without a password gets an explanation in the place of the field for the current one.
 */
import { Button, Card, Text, TextField } from '@/ui';
import { AuthForm } from '../../kit/AuthForm';
import type { PasswordState } from '../useAccountPage';

export function PasswordCard({ password }: { password: PasswordState }) {
  // `canSave` disables the button alone. The form and the keyboard can still call `save` with a
  // password that is too short, and the callback drops it.
  const { needsPassword, canSave, isSaving, save } = password;
  return (
    <Card>
      <AuthForm onSubmit={save}>
        <Text variant="subtitle" role="heading" aria-level={2}>
          {needsPassword ? 'Crear contraseña' : 'Cambiar contraseña'}
        </Text>
        {needsPassword ? (
          <Text variant="caption" tone="muted">
            Entraste con Google y no tenés contraseña. Creá una para poder entrar también con tu
            email.
          </Text>
        ) : (
          <TextField
            label="Contraseña actual"
            value={password.currentPassword}
            onChangeText={password.setCurrentPassword}
            secureTextEntry
            autoCapitalize="none"
            autoComplete="current-password"
          />
        )}
        <TextField
          label="Contraseña nueva"
          placeholder="Mínimo 8 caracteres"
          value={password.newPassword}
          onChangeText={password.setNewPassword}
          onSubmitEditing={save}
          submitBehavior="submit"
          secureTextEntry
          autoCapitalize="none"
          autoComplete="new-password"
        />
        <Button
          title={needsPassword ? 'Crear contraseña' : 'Guardar contraseña'}
          disabled={!canSave}
          loading={isSaving}
          onPress={save}
        />
      </AuthForm>
    </Card>
  );
}

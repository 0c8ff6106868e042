/*
 * Draws the form with which a new person turns an invitation code into an account. The hook below
 * holds the typed values, the checks and the request, so this component only shows that state and
 * passes changes back. The same submit goes to the form, the last field and the button, and it
 * checks for itself whether sending is allowed.
 */
import KeyRound from 'lucide-react-native/icons/key-round';
import Lock from 'lucide-react-native/icons/lock';
import Ticket from 'lucide-react-native/icons/ticket';
import User from 'lucide-react-native/icons/user';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthForm } from '../kit/AuthForm';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthPrimaryButton } from '../kit/AuthPrimaryButton';
import { AuthTextField } from '../kit/AuthTextField';
import { BackToLoginLink } from '../kit/BackToLoginLink';
import { useFieldOrder } from '../kit/useFieldOrder';
import { useRedeemCode } from './useRedeemCode';

/**
 * The initial code fills the field as it came; typing turns the whole text into capitals, since
 * autoCapitalize is just a hint to the keyboard and does nothing for pasted text.
 */
export function RedeemCodeForm({ initialCode }: { initialCode: string }) {
  const { form, setForm, canSubmit, error, isPending, submit } = useRedeemCode(initialCode);
  // The numbers given to the fields follow their order on the screen, so a field put in between
  // needs the later ones renumbered, and lastField must stay with the one that submits.
  const order = useFieldOrder();
  return (
    <AuthForm onSubmit={submit}>
      <AuthHeader
        icon={Ticket}
        title="Unite con tu código"
        subtitle="Poné el código que te dio tu jefe y creá tu cuenta."
      />
      <AuthTextField
        {...order.field(0)}
        label="Código de invitación"
        leftIcon={KeyRound}
        placeholder="XXXXXXXX"
        value={form.shortCode}
        onChangeText={(text) => setForm({ shortCode: text.toUpperCase() })}
        autoCapitalize="characters"
        autoCorrect={false}
        autoComplete="off"
      />
      <AuthTextField
        {...order.field(1)}
        label="Nombre"
        leftIcon={User}
        placeholder="Ana"
        value={form.firstName}
        onChangeText={(firstName) => setForm({ firstName })}
        autoCapitalize="words"
        autoComplete="given-name"
      />
      <AuthTextField
        {...order.field(2)}
        label="Apellido"
        leftIcon={User}
        placeholder="Rojas"
        value={form.lastName}
        onChangeText={(lastName) => setForm({ lastName })}
        autoCapitalize="words"
        autoComplete="family-name"
      />
      <AuthTextField
        {...order.lastField(3, submit)}
        label="Contraseña"
        leftIcon={Lock}
        placeholder="Mínimo 8 caracteres"
        value={form.password}
        onChangeText={(password) => setForm({ password })}
        secureToggle
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="new-password"
      />
      <AuthErrorBox message={error} pending={isPending} />
      <AuthPrimaryButton
        label="Crear mi cuenta"
        pendingLabel="Creando tu cuenta…"
        pending={isPending}
        disabled={!canSubmit}
        onPress={submit}
      />
      <BackToLoginLink />
    </AuthForm>
  );
}

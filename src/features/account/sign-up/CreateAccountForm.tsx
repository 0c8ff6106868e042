/*
 * Creates an account from five fields or through Google. useCreateAccount holds the draft, its
 * errors and the request; useAccountEntry is what the Google login continues into, and it may put
 * a second-factor challenge in place of the form. A submit goes to useCreateAccount first, and
 * then the field order is pointed at the first field in error. An invite, when there is one, goes
 * along with the entry, the new account and the link to the login.
 */
import { router } from 'expo-router';
import Lock from 'lucide-react-native/icons/lock';
import Mail from 'lucide-react-native/icons/mail';
import UserPlus from 'lucide-react-native/icons/user-plus';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { authColors, font, space } from '@/ui/tokens';
import { EntryChallenge } from '../EntryChallenge';
import { GoogleEntry } from '../google/GoogleEntry';
import { useGoogleLogin } from '../google/useGoogleLogin';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthForm } from '../kit/AuthForm';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthLink } from '../kit/AuthLink';
import { AuthPrimaryButton } from '../kit/AuthPrimaryButton';
import { AuthTextField } from '../kit/AuthTextField';
import { authStyles } from '../kit/authStyles';
import { useFieldOrder } from '../kit/useFieldOrder';
import { draftErrors } from '../rules/accountDraft';
import { CL_DIAL_CODE, formatClMobile, localPhoneDigits } from '../rules/chileanMobile';
import { useAccountEntry } from '../useAccountEntry';
import { useCreateAccount } from './useCreateAccount';

/** As they stand on the screen. */
const FIELDS = ['firstName', 'lastName', 'phone', 'email', 'password'] as const;

export function CreateAccountForm({ invite }: { invite?: string }) {
  const entry = useAccountEntry({ invite });
  const googleLogin = useGoogleLogin(entry.continueFromSession);
  const account = useCreateAccount({ invite });
  const order = useFieldOrder();
  // Replaces this page, so that going back from the login does not return to the form. Without an
  // invite the params stay empty rather than carry an undefined one.
  const openLogin = () =>
    router.replace({ pathname: '/(auth)/login', params: invite ? { invite } : {} });
  function submit() {
    // Marks the draft as tried, which makes the errors show, and sends it when there are none.
    account.submit();
    // On a small screen, what is wrong lies out of sight, and the button would seem dead.
    const errors = draftErrors(account.draft);
    // The index follows FIELDS: with phone and email wrong, the first match is phone, 2; with no
    // error it is -1. The errors are worked out afresh because account.errors is still empty
    // during the first attempt, until the next render.
    order.leadTo(FIELDS.findIndex((name) => errors[name]));
  }
  // Stays below the hooks, whose order may not change between renders. The draft lives in a hook
  // of this component, so it is kept while the challenge is shown.
  if (entry.mfaChallenge) return <EntryChallenge entry={entry} challenge={entry.mfaChallenge} />;
  return (
    <View style={authStyles.body}>
      <AuthHeader
        icon={UserPlus}
        title="Crea tu cuenta"
        subtitle="Con tu cuenta creas tu negocio o te unes a uno con un código de invitación."
      />
      <GoogleEntry login={googleLogin} />
      <AuthForm onSubmit={submit}>
        <AccountFields account={account} order={order} onSubmit={submit} />
        <AuthErrorBox message={account.error} pending={account.isPending} />
        {account.emailTaken && <AuthLink label="Ir a iniciar sesión" onPress={openLogin} />}
        <AuthPrimaryButton
          label="Crear cuenta"
          pendingLabel="Creando tu cuenta…"
          pending={account.isPending}
          onPress={submit}
        />
      </AuthForm>
      <AuthLink label="¿Ya tienes cuenta? Inicia sesión" muted onPress={openLogin} />
    </View>
  );
}

type AccountFieldsProps = {
  account: ReturnType<typeof useCreateAccount>;
  /**
   * The parent's instance, since its submit uses the same one to lead to a field.
   */
  order: ReturnType<typeof useFieldOrder>;
  onSubmit: () => void;
};

/**
 * The numbers given to order must match the places in FIELDS, from firstName at 0 to password at
 * 4. A field put in between moves the later ones up in both places, or a submit would lead to the
 * wrong field.
 */
function AccountFields({ account, order, onSubmit }: AccountFieldsProps) {
  // The phone is kept as local digits and formatted just for display. The dial code is a prefix
  // outside the value, and localPhoneDigits reduces what is typed before it enters the draft.
  const { draft, set, errors } = account;
  return (
    <>
      <View style={styles.names}>
        <AuthTextField
          {...order.field(0)}
          label="Nombre"
          placeholder="Ana"
          value={draft.firstName}
          onChangeText={(firstName) => set({ firstName })}
          error={errors.firstName}
          autoCapitalize="words"
          autoComplete="given-name"
          containerStyle={styles.name}
        />
        <AuthTextField
          {...order.field(1)}
          label="Apellido"
          placeholder="Rojas"
          value={draft.lastName}
          onChangeText={(lastName) => set({ lastName })}
          error={errors.lastName}
          autoCapitalize="words"
          autoComplete="family-name"
          containerStyle={styles.name}
        />
      </View>
      <AuthTextField
        {...order.field(2)}
        label="Celular (WhatsApp)"
        prefix={CL_DIAL_CODE}
        placeholder="9 1234 5678"
        value={formatClMobile(draft.phone)}
        onChangeText={(text) => set({ phone: localPhoneDigits(text) })}
        error={errors.phone}
        keyboardType="phone-pad"
        autoComplete="tel"
      />
      <AuthTextField
        {...order.field(3)}
        label="Correo electrónico"
        leftIcon={Mail}
        placeholder="ana@correo.cl"
        value={draft.email}
        onChangeText={(email) => set({ email })}
        error={errors.email}
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
      />
      <AuthTextField
        {...order.lastField(4, onSubmit)}
        label="Contraseña"
        leftIcon={Lock}
        placeholder="••••••••"
        value={draft.password}
        onChangeText={(password) => set({ password })}
        error={errors.password}
        secureToggle
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="new-password"
      />
      {!errors.password && (
        <Text variant="caption" style={styles.hint}>
          Mínimo 8 caracteres, con una mayúscula y un número.
        </Text>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  names: { flexDirection: 'row', gap: space.md },
  name: { flex: 1 },
  // As close to its field as an error would be.
  hint: { marginTop: 6 - space.md, fontSize: font.size.xs, color: authColors.textMuted },
});

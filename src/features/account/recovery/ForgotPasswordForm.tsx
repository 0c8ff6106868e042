/*
 * Asks for an e-mail address and requests the recovery mail for it. The form, the return key and
 * the button all go through `send`, which checks the address before it starts the mutation. A bad
 * address is reported at the field, a failed request in the box above the button. Once the request
 * succeeds, a confirmation takes the place of the whole form.
 */
import { router } from 'expo-router';
import KeyRound from 'lucide-react-native/icons/key-round';
import Mail from 'lucide-react-native/icons/mail';
import MailCheck from 'lucide-react-native/icons/mail-check';
import { useState } from 'react';
import { View } from 'react-native';
import { isEmail } from '@/core/text/isEmail';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthForm } from '../kit/AuthForm';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthPrimaryButton } from '../kit/AuthPrimaryButton';
import { AuthTextField } from '../kit/AuthTextField';
import { authStyles } from '../kit/authStyles';
import { BackToLoginLink } from '../kit/BackToLoginLink';
import { useForgotPassword } from './useForgotPassword';

/**
 * Shown for a failed request whatever its cause; the error itself is not read.
 */
const NOT_SENT = 'No pudimos enviar el correo. Revisá tu conexión e intentá de nuevo.';

export function ForgotPasswordForm() {
  const [email, setEmail] = useState('');
  // Turns true on the first blur or attempt to send, so nobody is told "Email inválido" while
  // typing the address for the first time. After that the message follows each keystroke.
  const [isTouched, setIsTouched] = useState(false);
  const request = useForgotPassword();
  // Has to stay below the hooks: returning before one of them would change their number between
  // renders.
  if (request.isSuccess) return <Sent />;

  function send() {
    // Comes before the check, so that sending a bad address straight from the keyboard shows why
    // nothing happened.
    setIsTouched(true);
    // A second press while a request is under way sends nothing. The address goes out as typed,
    // because the mutation trims it.
    if (isEmail(email) && !request.isPending) request.mutate(email);
  }
  return (
    <AuthForm onSubmit={send}>
      <AuthHeader
        icon={KeyRound}
        title="Recuperar contraseña"
        subtitle="Poné el correo de tu cuenta y te mandamos un enlace para crear una nueva."
      />
      <AuthTextField
        label="Correo electrónico"
        leftIcon={Mail}
        placeholder="nombre@empresa.cl"
        value={email}
        onChangeText={setEmail}
        onBlur={() => setIsTouched(true)}
        error={isTouched && !isEmail(email) ? 'Email inválido' : null}
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
        returnKeyType="go"
        onSubmitEditing={send}
      />
      <AuthErrorBox message={request.isError ? NOT_SENT : null} pending={request.isPending} />
      <AuthPrimaryButton
        label="Enviar instrucciones"
        pendingLabel="Enviando…"
        pending={request.isPending}
        onPress={send}
      />
      <BackToLoginLink />
    </AuthForm>
  );
}

/**
 * Promises a mail only if the account exists, since a success does not tell. `replace` puts the
 * login in this screen's place, so going back does not lead to the confirmation.
 */
const Sent = () => (
  <View style={authStyles.body}>
    <AuthHeader
      icon={MailCheck}
      title="Revisá tu correo"
      subtitle="Si esa cuenta existe, te enviamos las instrucciones para restablecer la contraseña. El enlace se abre en el navegador."
    />
    <AuthPrimaryButton
      label="Volver al inicio de sesión"
      onPress={() => router.replace('/(auth)/login')}
    />
  </View>
);

/*
 * Shows the step that useSignUp says is current: the details, the choice of a business, or the
 * notice to check the mail. One useSignUp serves all of them, so details, requests and errors
 * outlive a change of step.
 */
import { router } from 'expo-router';
import MailCheck from 'lucide-react-native/icons/mail-check';
import { useState } from 'react';
import { View } from 'react-native';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthPrimaryButton } from '../kit/AuthPrimaryButton';
import { authStyles } from '../kit/authStyles';
import { CaminoStep } from './CaminoStep';
import { DatosStep } from './DatosStep';
import { useSignUp } from './useSignUp';

export function SignUpForm() {
  const signUp = useSignUp();
  // Kept here, so that they outlive a look back at the first step.
  const [negocio, setNegocio] = useState('');
  const [codigo, setCodigo] = useState('');
  if (signUp.paso === 'datos') return <DatosStep signUp={signUp} />;
  // Trimmed like the address that was sent, so that the notice names the same one.
  if (signUp.paso === 'verifica') return <VerificaStep email={signUp.datos.email.trim()} />;
  return (
    <CaminoStep
      signUp={signUp}
      negocio={negocio}
      setNegocio={setNegocio}
      codigo={codigo}
      setCodigo={setCodigo}
    />
  );
}

/**
 * Ends the sign-up without a session: the person still has to sign in on the login route.
 */
const VerificaStep = ({ email }: { email: string }) => (
  <View style={authStyles.body}>
    <AuthHeader
      icon={MailCheck}
      title="Revisá tu correo"
      subtitle={`Te mandamos un mail a ${email} para confirmar que es tuyo. Abrilo y después entrá con tu correo y contraseña.`}
    />
    <AuthPrimaryButton
      label="Ir a iniciar sesión"
      onPress={() => router.replace('/(auth)/login')}
    />
  </View>
);

/*
 * First step of the sign-up, with the person's details. The values live in signUp, so they are
 * still there after a look at the next step. Nothing is sent from here: a complete form just moves
 * on to the choice of a business.
 */
import Lock from 'lucide-react-native/icons/lock';
import Mail from 'lucide-react-native/icons/mail';
import Smartphone from 'lucide-react-native/icons/smartphone';
import User from 'lucide-react-native/icons/user';
import UserPlus from 'lucide-react-native/icons/user-plus';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthForm } from '../kit/AuthForm';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthPrimaryButton } from '../kit/AuthPrimaryButton';
import { AuthTextField } from '../kit/AuthTextField';
import { BackToLoginLink } from '../kit/BackToLoginLink';
import { useFieldOrder } from '../kit/useFieldOrder';
import { type Datos, paso1Completo } from './datos';
import type { useSignUp } from './useSignUp';

export function DatosStep({ signUp }: { signUp: ReturnType<typeof useSignUp> }) {
  // signUp.error can already be set on this step: a refusal from the next one stays in its
  // mutation when the person comes back to correct the details.
  const { datos, setDatos } = signUp;
  // The fields are numbered 0 to 4 from top to bottom, and the last one, the password, is also
  // given goOn.
  const order = useFieldOrder();
  const isComplete = paso1Completo(datos);
  // Checks again, since the form and the last field are given it too and know nothing of the
  // disabled button.
  const goOn = () => {
    if (isComplete) signUp.irACamino();
  };
  // Supplies the value and its change handler under one key, so that a field cannot show one entry
  // and write another.
  const bind = (field: keyof Datos) => ({
    value: datos[field],
    // setDatos replaces the whole object, so the other entries are copied along; typing into
    // firstName leaves the phone as it was.
    onChangeText: (text: string) => setDatos({ ...datos, [field]: text }),
  });
  return (
    <AuthForm onSubmit={goOn}>
      <AuthHeader
        icon={UserPlus}
        title="Creá tu cuenta"
        subtitle="El WhatsApp es por donde te contactamos si algo de tu cuenta necesita una persona."
      />
      <AuthErrorBox message={signUp.error} />
      <AuthTextField
        {...order.field(0)}
        {...bind('firstName')}
        label="Nombre"
        leftIcon={User}
        placeholder="Ana"
        autoCapitalize="words"
        autoComplete="given-name"
      />
      <AuthTextField
        {...order.field(1)}
        {...bind('lastName')}
        label="Apellido"
        leftIcon={User}
        placeholder="Rojas"
        autoCapitalize="words"
        autoComplete="family-name"
      />
      <AuthTextField
        {...order.field(2)}
        {...bind('phone')}
        label="WhatsApp"
        leftIcon={Smartphone}
        placeholder="+56 9 1234 5678"
        keyboardType="phone-pad"
        autoCapitalize="none"
        autoComplete="tel"
      />
      <AuthTextField
        {...order.field(3)}
        {...bind('email')}
        label="Correo electrónico"
        leftIcon={Mail}
        placeholder="ana@correo.cl"
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
      />
      <AuthTextField
        {...order.lastField(4, goOn)}
        {...bind('password')}
        label="Contraseña"
        leftIcon={Lock}
        placeholder="Mínimo 8 caracteres"
        secureToggle
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="new-password"
      />
      <AuthPrimaryButton label="Continuar" disabled={!isComplete} onPress={goOn} />
      <BackToLoginLink />
    </AuthForm>
  );
}

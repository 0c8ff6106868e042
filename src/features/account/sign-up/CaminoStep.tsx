/*
 * Second step of the sign-up: the person either opens a business by name or joins one with an
 * invitation code. Each way has its own form, but they share the pending flag and the error box of
 * signUp, so while one request runs the other cannot start. The typed name and code belong to the
 * parent, and signUp makes the requests.
 */
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import KeyRound from 'lucide-react-native/icons/key-round';
import Signpost from 'lucide-react-native/icons/signpost';
import Store from 'lucide-react-native/icons/store';
import { View } from 'react-native';
import { AuthDivider } from '../kit/AuthDivider';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthForm } from '../kit/AuthForm';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthLink } from '../kit/AuthLink';
import { AuthPrimaryButton } from '../kit/AuthPrimaryButton';
import { AuthSecondaryButton } from '../kit/AuthSecondaryButton';
import { AuthTextField } from '../kit/AuthTextField';
import { authStyles } from '../kit/authStyles';
import type { useSignUp } from './useSignUp';

type CaminoStepProps = {
  /**
   * Typed from the hook itself, so that a change to its result shows up here as a type error.
   */
  signUp: ReturnType<typeof useSignUp>;
  negocio: string;
  setNegocio: (name: string) => void;
  codigo: string;
  setCodigo: (code: string) => void;
};

/**
 * Both limits count characters after trimming: "A " is 1 and too short for a name, " AB12 " is 4
 * and enough for a code.
 */
const MIN_NAME_LENGTH = 2;
const MIN_CODE_LENGTH = 4;

export function CaminoStep({ signUp, negocio, setNegocio, codigo, setCodigo }: CaminoStepProps) {
  const { isPending, crearNegocio, unirsePorCodigo } = signUp;
  const canCreate = negocio.trim().length >= MIN_NAME_LENGTH && !isPending;
  const canJoin = codigo.trim().length >= MIN_CODE_LENGTH && !isPending;
  // Checked here as well as on the button, because the keyboard's go key and the form call it
  // directly, past the disabled state.
  const create = () => {
    if (canCreate) crearNegocio(negocio);
  };
  const join = () => {
    // Goes out as it stands in the field; signUp trims it before sending.
    if (canJoin) unirsePorCodigo(codigo);
  };
  return (
    <View style={authStyles.body}>
      <AuthHeader
        icon={Signpost}
        title="¿Cómo querés empezar?"
        subtitle="Sumate a un negocio que ya existe, o creá el tuyo."
      />
      <AuthErrorBox message={signUp.error} pending={signUp.isPending} />
      <AuthForm onSubmit={create}>
        <AuthTextField
          label="Nombre de tu negocio"
          leftIcon={Store}
          placeholder="Mi Local"
          value={negocio}
          onChangeText={setNegocio}
          autoCapitalize="words"
          returnKeyType="go"
          onSubmitEditing={create}
        />
        <AuthPrimaryButton
          label="Crear mi negocio"
          pendingLabel="Creando…"
          pending={isPending}
          disabled={!canCreate}
          onPress={create}
        />
      </AuthForm>
      <AuthDivider />
      <AuthForm onSubmit={join}>
        <AuthTextField
          label="Código de invitación"
          leftIcon={KeyRound}
          placeholder="XXXXXXXX"
          value={codigo}
          onChangeText={(text) => setCodigo(text.toUpperCase())}
          autoCapitalize="characters"
          autoCorrect={false}
          autoComplete="off"
          returnKeyType="go"
          onSubmitEditing={join}
        />
        <AuthSecondaryButton label="Unirme a un negocio" disabled={!canJoin} onPress={join} />
      </AuthForm>
      <AuthLink
        label="Volver a mis datos"
        icon={ArrowLeft}
        muted
        disabled={isPending}
        onPress={signUp.volverADatos}
      />
    </View>
  );
}

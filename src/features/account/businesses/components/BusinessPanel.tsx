/*
 * Offers to create a business or to join one with a code, and shows the form for whichever was
 * chosen. The choice lives in state.panel, not here: the buttons set it through openPanel, the
 * matching form replaces them, and cancelling sets it back to "none". Texts, errors and pending
 * flags come from the same state object, so the forms hold nothing of their own.
 */
import KeyRound from 'lucide-react-native/icons/key-round';
import Plus from 'lucide-react-native/icons/plus';
import { View } from 'react-native';
import { AuthErrorBox } from '../../kit/AuthErrorBox';
import { AuthLink } from '../../kit/AuthLink';
import { AuthPrimaryButton } from '../../kit/AuthPrimaryButton';
import { AuthSecondaryButton } from '../../kit/AuthSecondaryButton';
import { AuthTextField } from '../../kit/AuthTextField';
import { authStyles } from '../../kit/authStyles';
import { EntryCard } from '../../kit/EntryCard';
import type { BusinessesState } from '../useBusinesses';

type PanelProps = { state: BusinessesState };

/** The ways into a business that the account doesn't have yet. */
export function BusinessPanel({ state, hasBusinesses }: PanelProps & { hasBusinesses: boolean }) {
  // Each form takes the place of the buttons, so the two are never open together. Any other value
  // of the panel falls through to the buttons.
  if (state.panel === 'create') return <CreatePanel state={state} />;
  if (state.panel === 'join') return <JoinPanel state={state} />;
  // Both ways in wait for the phone number, which BusinessesScreen asks for with a card on the
  // same flag, and for any action still running.
  const disabled = state.needsPhone || state.busy;
  const openCreate = () => state.openPanel('create');
  // Creating is the main step for an account without a business and gets the primary button; with
  // one or more it steps back to a secondary one.
  return (
    <View style={authStyles.body}>
      {hasBusinesses ? (
        <AuthSecondaryButton
          label="Crear otro negocio"
          icon={Plus}
          disabled={disabled}
          onPress={openCreate}
        />
      ) : (
        <AuthPrimaryButton label="Crear mi negocio" disabled={disabled} onPress={openCreate} />
      )}
      <AuthSecondaryButton
        label="Unirme con un código"
        icon={KeyRound}
        disabled={disabled}
        onPress={() => state.openPanel('join')}
      />
    </View>
  );
}

/**
 * Three ways lead to submitCreate: the card, the go key of the keyboard and the button. Here
 * canCreate holds back only the button, so a condition that must hold for all three belongs in
 * submitCreate itself.
 */
function CreatePanel({ state }: PanelProps) {
  return (
    <EntryCard
      title="Crea tu negocio"
      text="Después abres su primera sucursal."
      onSubmit={state.submitCreate}
    >
      <AuthTextField
        label="Nombre del negocio"
        placeholder="Café del Puerto"
        value={state.name}
        onChangeText={state.setName}
        autoFocus
        autoCapitalize="words"
        autoCorrect={false}
        spellCheck={false}
        returnKeyType="go"
        onSubmitEditing={state.submitCreate}
      />
      <AuthErrorBox message={state.createError} pending={state.creating} />
      <AuthPrimaryButton
        label="Crear negocio"
        pendingLabel="Creando…"
        pending={state.creating}
        disabled={!state.canCreate}
        onPress={state.submitCreate}
      />
      <CancelLink state={state} disabled={state.creating} />
    </EntryCard>
  );
}

/**
 * Built like CreatePanel, but with its own error, pending flag and condition, so a failed creation
 * doesn't show up here. The capitals are only a request to the keyboard: a pasted code doesn't
 * follow it.
 */
function JoinPanel({ state }: PanelProps) {
  return (
    <EntryCard
      title="Únete con un código"
      text="El código te lo da quien te invitó. Entras con el rol que te asignó."
      onSubmit={state.submitJoin}
    >
      <AuthTextField
        label="Código de invitación"
        placeholder="MESA4K7P"
        value={state.code}
        onChangeText={state.setCode}
        autoFocus
        autoCapitalize="characters"
        autoCorrect={false}
        autoComplete="off"
        returnKeyType="go"
        onSubmitEditing={state.submitJoin}
      />
      <AuthErrorBox message={state.joinError} pending={state.joining} />
      <AuthPrimaryButton
        label="Unirme"
        pendingLabel="Uniéndote…"
        pending={state.joining}
        disabled={!state.canJoin}
        onPress={state.submitJoin}
      />
      <CancelLink state={state} disabled={state.joining} />
    </EntryCard>
  );
}

/**
 * Shared by both forms, each passing its own pending flag, so that a form can't be cancelled while
 * its request is under way.
 */
const CancelLink = ({ state, disabled }: PanelProps & { disabled: boolean }) => (
  <AuthLink label="Cancelar" muted disabled={disabled} onPress={() => state.openPanel('none')} />
);

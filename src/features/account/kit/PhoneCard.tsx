/*
 * Asks for a mobile number in an EntryCard and leaves state, saving and errors to the
 * useAccountPhone result it is given. The form, the keyboard's submit key and the button all end
 * in the same submitPhone.
 */
import type { useAccountPhone } from '../businesses/useAccountPhone';
import { CL_DIAL_CODE, formatClMobile, typedMobileProblem } from '../rules/chileanMobile';
import { AuthErrorBox } from './AuthErrorBox';
import { AuthPrimaryButton } from './AuthPrimaryButton';
import { AuthTextField } from './AuthTextField';
import { EntryCard } from './EntryCard';

/**
 * The field shows state.phone through formatClMobile, and what is typed goes back to setPhone just
 * as the field reports it. typedMobileProblem judges the stored value, not the formatted one.
 */
export function PhoneCard({ state }: { state: ReturnType<typeof useAccountPhone> }) {
  return (
    <EntryCard
      title="Agrega tu celular"
      text="Es por donde te contactamos si algo de tu cuenta necesita una persona. Lo pedimos antes de crear un negocio o unirte a uno."
      onSubmit={state.submitPhone}
    >
      <AuthTextField
        label="Celular (WhatsApp)"
        prefix={CL_DIAL_CODE}
        placeholder="9 1234 5678"
        value={formatClMobile(state.phone)}
        onChangeText={state.setPhone}
        error={typedMobileProblem(state.phone)}
        keyboardType="phone-pad"
        autoComplete="tel"
        onSubmitEditing={state.submitPhone}
      />
      <AuthErrorBox message={state.phoneError} pending={state.savingPhone} />
      <AuthPrimaryButton
        label="Guardar celular"
        pendingLabel="Guardando…"
        pending={state.savingPhone}
        disabled={!state.canSavePhone}
        onPress={state.submitPhone}
      />
    </EntryCard>
  );
}

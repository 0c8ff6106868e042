/*
 * Gathers what the account page needs: the user, the password form and the state of the person's
 * PIN. `needsPassword` decides whether saving creates a password or changes the one there is, and
 * also picks the texts. A save goes through `runAlone` to `savePassword`, which awaits the
 * matching mutation and then either leaves an error or empties the fields and shows a toast.
 */
import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { mayBeDone } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { usePosPinStatus } from '@/domain/people/pin/posPinQueries';
import { useChangePassword, useSetPassword } from './passwordQueries';

const MIN_PASSWORD_LENGTH = 8;

const MAYBE_CREATED =
  'No llegó la respuesta: la contraseña puede estar creada. Si al reintentar falla, entra con ella.';
const MAYBE_CHANGED =
  'No llegó la respuesta: la contraseña nueva puede estar ya en vigor. Si al reintentar la actual no sirve, usa la nueva.';

export function useAccountPage() {
  const user = useCurrentUser();
  const pinStatus = usePosPinStatus();
  const canManagePin = useCan(PERMISSIONS.USERS_MANAGE_PIN);
  const [currentPassword, setCurrentPassword] = useState('');
  const [newPassword, setNewPassword] = useState('');
  const [passwordError, setPasswordError] = useState<string | null>(null);
  const changing = useChangePassword();
  const creating = useSetPassword();
  // Only an explicit false counts. Without a user, or with `hasPassword` undefined, the form stays
  // in its changing mode.
  const needsPassword = user?.hasPassword === false;
  const { run: runAlone, isRunning: isSavingPassword } = useOneAtATime();
  // The length is taken untrimmed, so blanks count: seven characters are refused, eight pass.
  const canSavePassword = newPassword.length >= MIN_PASSWORD_LENGTH;

  async function savePassword() {
    // Needed although the button is disabled, since the form and the keyboard call `save` as well.
    if (!canSavePassword) return;
    try {
      if (needsPassword) await creating.mutateAsync(newPassword);
      else await changing.mutateAsync({ currentPassword, newPassword });
    } catch (error) {
      // A failure that surely changed nothing is explained by its reason. If the write may have
      // happened, the text has to say so, because the old password may no longer work. The error
      // is kept out of the log here too.
      if (!mayBeDone(error)) setPasswordError(errorText(error, { form: 'reason', log: false }));
      else setPasswordError(needsPassword ? MAYBE_CREATED : MAYBE_CHANGED);
      // Leaves the typed passwords in place for another attempt.
      return;
    }
    setPasswordError(null);
    setCurrentPassword('');
    setNewPassword('');
    // `needsPassword` is still the value from the render that started the save, so the title fits
    // what was done even though the store has been marked meanwhile.
    addToast({
      color: 'success',
      title: needsPassword ? 'Contraseña creada' : 'Contraseña actualizada',
    });
  }

  return {
    user,
    password: {
      needsPassword,
      currentPassword,
      setCurrentPassword,
      newPassword,
      setNewPassword,
      error: passwordError,
      canSave: canSavePassword,
      isSaving: isSavingPassword,
      // The promise can be dropped because `savePassword` catches a failed request itself.
      save: () => void runAlone(savePassword),
    },
    pin: {
      userId: user?.id ?? '',
      hasPosPin: pinStatus.data?.hasPosPin ?? false,
      isLoading: pinStatus.isLoading,
      isError: pinStatus.isError,
      canManagePin,
    },
  };
}

/**
 * Taken from the hook's own result, so a field added to `password` reaches the card's type without
 * a second declaration.
 */
export type PasswordState = ReturnType<typeof useAccountPage>['password'];

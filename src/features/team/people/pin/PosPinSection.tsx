/*
 * Shows a colleague's authorization code status and lets a permitted user assign or revoke the
 * code, without ever displaying it. useUserPin supplies the permission, the status and the revoke
 * action. Assigning is left to PosPinAssignForm, while revoking goes through a confirmation first.
 * The revocation counter serves as the form's key, so a successful revocation mounts a fresh form.
 */
import KeyRound from 'lucide-react-native/icons/key-round';
import { PosPinAssignForm } from '@/domain/people/pin/PosPinAssignForm';
import { Button, confirmDestructive, FormSection, Text } from '@/ui';
import { useUserPin } from './useUserPin';

const PIN_SET_TEXT = 'Tiene un código de autorización.';
const PIN_UNSET_TEXT = 'No tiene un código de autorización.';

export function PosPinSection({ userId, name }: { userId: string; name: string }) {
  const { canManagePin, revoke, isRevoking, revocations, ...status } = useUserPin(userId);
  // This return has to stay below the hook call, since React needs the same hooks on every render.
  if (!canManagePin) return null;
  const askFirst = () =>
    confirmDestructive({
      title: 'Revocar código',
      message: `${name} deja de poder aprobar descuentos grandes, anulaciones y egresos de caja hasta que le asignes un código nuevo.`,
      confirmLabel: 'Revocar',
      onConfirm: revoke,
    });
  return (
    <FormSection icon={KeyRound} title="Código de autorización">
      <Text aria-live="polite">{statusText(status)}</Text>
      <Text variant="caption" tone="muted">
        {`Sirve para aprobar descuentos grandes, anulaciones y egresos de caja. No se puede consultar: se asigna o se revoca. ${name} no puede cambiarlo sola, así que avisale el que le pongas.`}
      </Text>
      <PosPinAssignForm
        // What it says of the code that it saved ends with that code.
        key={revocations}
        userId={userId}
        hasPin={status.hasPin}
      />
      {status.hasPin ? (
        <Button
          title="Revocar código"
          variant="danger"
          size="md"
          fullWidth={false}
          loading={isRevoking}
          onPress={askFirst}
        />
      ) : null}
    </FormSection>
  );
}

type PinStatus = Pick<ReturnType<typeof useUserPin>, 'isLoading' | 'isError' | 'hasPin'>;

/**
 * The order matters: hasPin is also false while loading and after an error, so testing it first
 * would claim that there is no code.
 */
function statusText({ isLoading, isError, hasPin }: PinStatus) {
  if (isLoading) return 'Cargando…';
  if (isError) return 'No pudimos ver si tiene código.';
  return hasPin ? PIN_SET_TEXT : PIN_UNSET_TEXT;
}

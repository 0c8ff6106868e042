/*
 * Tells a person whether they have an authorization code and, if they may manage it, lets them
 * assign one. The code itself is never passed in, only whether it exists.
 */
import { StyleSheet } from 'react-native';
import { PosPinAssignForm } from '@/domain/people/pin/PosPinAssignForm';
import { Card, Text } from '@/ui';
import { space } from '@/ui/tokens';

const HAS_PIN_TEXT = 'Tenés un código de autorización.';
const NO_PIN_TEXT = 'No tenés un código de autorización. Pedíselo a quien administre el equipo.';

type OwnPinCardProps = {
  userId: string;
  hasPosPin: boolean;
  isLoading: boolean;
  isError: boolean;
  canManagePin: boolean;
};

/**
 * The three flags are gathered into status for statusText. The form needs both the permission and
 * a userId, since it assigns the code to that user.
 */
export function OwnPinCard({ userId, canManagePin, ...status }: OwnPinCardProps) {
  return (
    <Card style={styles.card}>
      <Text variant="subtitle" role="heading" aria-level={2}>
        Código de autorización
      </Text>
      <Text aria-live="polite">{statusText(status)}</Text>
      <Text variant="caption" tone="muted">
        Sirve para aprobar descuentos grandes, anulaciones y egresos de caja. Nadie puede
        consultarlo: si se pierde, hay que asignar uno nuevo.
      </Text>
      {canManagePin && userId ? (
        <PosPinAssignForm userId={userId} hasPin={status.hasPosPin} />
      ) : null}
    </Card>
  );
}

type PinStatus = Pick<OwnPinCardProps, 'hasPosPin' | 'isLoading' | 'isError'>;

/**
 * The order matters: hasPosPin says nothing reliable while loading or after a failure, and a false
 * read too early would tell someone they have no code.
 */
function statusText({ hasPosPin, isLoading, isError }: PinStatus) {
  if (isLoading) return 'Cargando…';
  if (isError) return 'No pudimos ver el estado de tu código. Reintentá más tarde.';
  return hasPosPin ? HAS_PIN_TEXT : NO_PIN_TEXT;
}

const styles = StyleSheet.create({ card: { gap: space.md } });

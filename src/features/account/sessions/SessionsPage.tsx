/*
 * Lists where the account is open and lets the person close one session or all the others.
 * `useSessionsPage` supplies the rows and the actions; the page draws them and puts a confirmation
 * in front of both actions. `revoke` and `revokeOthers` are only passed on as `onConfirm`, never
 * called straight from a press.
 */
import { StyleSheet, View } from 'react-native';
import { ListPage } from '@/shell/pages/ListPage';
import { Button, confirmDestructive, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { SessionRow } from './components/SessionRow';
import { useSessionsPage } from './useSessionsPage';

export function SessionsPage() {
  // `isBusy` is one flag for the whole page: while it is set, every row is disabled and the footer
  // button shows as loading. With `otherCount` at 0 the footer is left out, advice included.
  const { query, sessions, otherCount, isBusy, revoke, revokeOthers } = useSessionsPage();
  return (
    <ListPage
      title="Sesiones activas"
      description="Dónde está abierta tu cuenta"
      query={query}
      rows={sessions}
      separator="gap"
      renderRow={(session) => (
        <SessionRow
          session={session}
          disabled={isBusy}
          onRevoke={() => confirmRevoking(() => revoke(session.id))}
        />
      )}
      errorLabel="No se pudieron cargar las sesiones."
      emptyLabel="No hay sesiones abiertas."
      footer={
        otherCount > 0 ? (
          <View style={styles.others}>
            <Button
              title={`Cerrar las otras ${otherCount} sesión(es)`}
              variant="secondary"
              loading={isBusy}
              onPress={() => confirmRevokingOthers(otherCount, revokeOthers)}
            />
            <Text variant="caption" tone="muted" style={styles.advice}>
              Si no reconocés un equipo de la lista, cerralo y cambiá tu contraseña.
            </Text>
          </View>
        ) : null
      }
    />
  );
}

/**
 * Knows nothing of the session: the row's callback has already bound its id.
 */
const confirmRevoking = (onConfirm: () => void) =>
  confirmDestructive({
    title: 'Cerrar esta sesión',
    message: 'Ese equipo va a tener que iniciar sesión de nuevo para seguir usando Kova.',
    confirmLabel: 'Cerrar sesión',
    onConfirm,
  });

/**
 * `count` serves the text alone, so 3 reads "Se cierran 3 sesión(es)". Which sessions are closed
 * is up to `onConfirm`.
 */
const confirmRevokingOthers = (count: number, onConfirm: () => void) =>
  confirmDestructive({
    title: 'Cerrar las otras sesiones',
    message: `Se cierran ${count} sesión(es) en otros equipos. Esta sigue abierta.`,
    confirmLabel: 'Cerrar todas',
    onConfirm,
  });

const styles = StyleSheet.create({
  others: { gap: space.md },
  advice: { textAlign: 'center' },
});

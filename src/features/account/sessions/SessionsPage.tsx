import { StyleSheet } from 'react-native';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Button, confirmDestructive, Screen, StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { SessionRow } from './components/SessionRow';
import { useSessionsPage } from './useSessionsPage';

export function SessionsPage() {
  const { sessions, otherCount, isBusy, revoke, revokeOthers, ...list } = useSessionsPage();
  return (
    <Screen
      header={<SubAppHeader title="Sesiones activas" description="Dónde está abierta tu cuenta" />}
      contentStyle={styles.content}
    >
      <StateView
        loading={list.isLoading}
        error={list.isError}
        errorLabel="No se pudieron cargar las sesiones."
        onRetry={list.refetch}
        empty={sessions.length === 0}
        emptyLabel="No hay sesiones abiertas."
      >
        {sessions.map((session) => (
          <SessionRow
            key={session.id}
            session={session}
            disabled={isBusy}
            onRevoke={() => confirmRevoking(() => revoke(session.id))}
          />
        ))}
        {otherCount > 0 ? (
          <>
            <Button
              title={`Cerrar las otras ${otherCount} sesión(es)`}
              variant="secondary"
              loading={isBusy}
              onPress={() => confirmRevokingOthers(otherCount, revokeOthers)}
            />
            <Text variant="caption" tone="muted" style={styles.advice}>
              Si no reconocés un equipo de la lista, cerralo y cambiá tu contraseña.
            </Text>
          </>
        ) : null}
      </StateView>
    </Screen>
  );
}

const confirmRevoking = (onConfirm: () => void) =>
  confirmDestructive({
    title: 'Cerrar esta sesión',
    message: 'Ese equipo va a tener que iniciar sesión de nuevo para seguir usando Kova.',
    confirmLabel: 'Cerrar sesión',
    onConfirm,
  });

const confirmRevokingOthers = (count: number, onConfirm: () => void) =>
  confirmDestructive({
    title: 'Cerrar las otras sesiones',
    message: `Se cierran ${count} sesión(es) en otros equipos. Esta sigue abierta.`,
    confirmLabel: 'Cerrar todas',
    onConfirm,
  });

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 640, alignSelf: 'center', gap: space.md },
  advice: { textAlign: 'center' },
});

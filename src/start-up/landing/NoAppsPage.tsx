/*
 * Explains an empty list of apps in one of two ways, each with its own way on besides the sign-out
 * button of `LandingNotice`. If restoring the session failed offline, the person can ask the
 * server again; otherwise the role allows nothing here, and another branch may help.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button, Text } from '@/ui';
import { bootstrapApi } from '../session/bootstrapApi';
import { useDidSessionRestoreFailOffline } from '../session/restoreSession';
import { LandingNotice } from './LandingNotice';

export function NoAppsPage() {
  return useDidSessionRestoreFailOffline() ? <Unreachable /> : <NothingAllowed />;
}

function Unreachable() {
  const [isRetrying, setIsRetrying] = useState(false);
  const retry = async () => {
    setIsRetrying(true);
    // The error is swallowed so that the next line runs either way and the button stops loading.
    // Nothing here navigates after a success: a new route comes from `LandingPage`, when the
    // values its hooks read change.
    await bootstrapApi().catch(() => undefined);
    setIsRetrying(false);
  };
  return (
    <LandingNotice>
      <Explanation
        title="No pudimos conectar con el servidor"
        text="Revisá tu conexión a internet y volvé a intentar. Si estabas trabajando, tus ventas quedan guardadas en el equipo."
      />
      <Button
        title="Reintentar"
        variant="secondary"
        loading={isRetrying}
        onPress={() => void retry()}
      />
    </LandingNotice>
  );
}

/**
 * The branch selection replaces this page, so going back does not lead to it again.
 */
function NothingAllowed() {
  return (
    <LandingNotice>
      <Explanation
        title="Tu rol no tiene apps habilitadas"
        text="Puede que estés en una sucursal donde no tenés acceso. Probá elegir otra; si sigue igual, pedile a un administrador que revise tus permisos."
      />
      <Button
        title="Elegir otra sucursal"
        variant="secondary"
        onPress={() => router.replace('/(app)/select-branch')}
      />
    </LandingNotice>
  );
}

function Explanation({ title, text }: { title: string; text: string }) {
  return (
    <>
      <Text variant="subtitle" tone="muted" role="heading" style={styles.centred}>
        {title}
      </Text>
      <Text variant="caption" tone="faint" style={styles.centred}>
        {text}
      </Text>
    </>
  );
}

const styles = StyleSheet.create({ centred: { textAlign: 'center' } });

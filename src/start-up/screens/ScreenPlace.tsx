import { usePathname } from 'expo-router';
import { screenTitle } from '@/core/navigation/screenTitle';
import type { LateCode } from '@/platform/screenCode/lateCode';
import type { ScreenModule } from '@/platform/screenCode/screenFiles';
import { useHideDock } from '@/shell/dock/useHideDock';
import { Screen, ScreenHeader, StateView } from '@/ui';
import { useLateCode } from '@/ui/late/useLateCode';

/** Stands where a screen is going to be until its code has arrived. */
export function ScreenPlace({ code }: { code: LateCode<ScreenModule> }) {
  const { part, isLoading, retry } = useLateCode(code);
  const title = screenTitle(usePathname());
  if (part) return <part.default />;
  if (isLoading) return <ComingScreen title={title} />;
  return (
    <Screen>
      {title ? <ScreenHeader title={title} /> : null}
      <StateView
        error
        errorLabel="No se pudo abrir esta pantalla. Revisá tu conexión: cuando vuelva, se abre sola."
        onRetry={retry}
      />
    </Screen>
  );
}

/** Only the screen knows what floats beside the dock, whose buttons would move once it is there. */
function ComingScreen({ title }: { title: string | undefined }) {
  useHideDock();
  return (
    <Screen>
      {title ? <ScreenHeader title={title} /> : null}
      <StateView loading />
    </Screen>
  );
}

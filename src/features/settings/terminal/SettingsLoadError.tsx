/*
 * Shows a failed load with a way to retry, using a general settings message unless the caller
 * gives its own.
 */
import { StateView } from '@/ui';

type SettingsLoadErrorProps = { label?: string; onRetry: () => void };

export const SettingsLoadError = ({
  label = 'No se pudo cargar la configuración.',
  onRetry,
}: SettingsLoadErrorProps) => <StateView error errorLabel={label} onRetry={onRetry} />;

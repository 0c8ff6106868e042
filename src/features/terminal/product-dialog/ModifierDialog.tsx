import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';
import type { ConfigurationDialogProps } from './ConfigurationDialog';

const code = lateCode(async () => (await import('./ConfigurationDialog')).ConfigurationDialog);

/** Sets up one product, and stores it in the cart by itself. */
export const ModifierDialog = (props: ConfigurationDialogProps) => (
  <LateSheet code={code} {...props} />
);

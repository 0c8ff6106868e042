/*
 * Opens the terminal through its own guard, not the shared route guards.
 */
import { Redirect } from 'expo-router';
import { useTerminalGuard } from '@/features/terminal/gate/useTerminalGuard';
import { TerminalPage } from '@/features/terminal/TerminalPage';
import { useTextParams } from '@/shell/useTextParams';

export default function PosRoute() {
  const redirect = useTerminalGuard();
  // Optional; read before the early return so the hook order stays the same between renders.
  const { recoverOrderId } = useTextParams('recoverOrderId');
  if (redirect) return <Redirect href={redirect} />;
  return <TerminalPage recoverOrderId={recoverOrderId} />;
}

import { Button } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';

type SplitButtonProps = { disabled: boolean; onPress: () => void };

/** Below the methods, as long as none of them is picked to pay everything. */
export function SplitButton(button: SplitButtonProps) {
  const { isLow } = useBreakpoint();
  return (
    <Button
      title={isLow ? 'Dividir' : 'Dividir entre varios medios'}
      accessibilityLabel="Dividir pago entre varios medios"
      variant="ghost"
      size="md"
      fullWidth={false}
      {...button}
    />
  );
}

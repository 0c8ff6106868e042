import type { EnteredTender } from '@/domain/sales/payments/tender/useTender';
import { Button } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';

type SplitButtonProps = { disabled: boolean; onPress: () => void };

/** As long as no method is picked to pay everything, or one is that may have too little for it. */
export const isSplitOffered = ({
  methodPicked,
  kind,
}: Pick<EnteredTender, 'methodPicked' | 'kind'>) => !methodPicked || kind?.hasBalance === true;

/** Below the methods. */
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

import { Button } from '@/ui';

type SplitButtonProps = { disabled: boolean; onPress: () => void };

/** Below the methods, as long as none of them is picked to pay everything. */
export const SplitButton = (button: SplitButtonProps) => (
  <Button
    title="Dividir entre varios medios"
    accessibilityLabel="Dividir pago entre varios medios"
    variant="ghost"
    size="md"
    fullWidth={false}
    {...button}
  />
);

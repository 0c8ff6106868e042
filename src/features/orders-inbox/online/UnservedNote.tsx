import { Callout } from '@/ui';

/** Beside the button that takes an order: what of it the kitchen can't make any more. */
export const UnservedNote = ({ names }: { names: string }) =>
  names ? (
    <Callout
      variant="warning"
      title={`Ya no está a la venta: ${names}`}
      description="Acordá con el cliente qué va en su lugar antes de seguir."
    />
  ) : null;

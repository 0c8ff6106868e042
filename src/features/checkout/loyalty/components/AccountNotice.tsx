/*
 * Puts into words how the lookup of an account stands: running, impossible for want of contact
 * data, failed, or answered without an account. It keeps no state and follows the hook's result;
 * once a balance is found it draws nothing.
 */
import { Callout, Text } from '@/ui';
import type { useLoyaltyRedeem } from '../useLoyaltyRedeem';

type AccountNoticeProps = Pick<
  ReturnType<typeof useLoyaltyRedeem>,
  'autoStatus' | 'balance' | 'customerLabel' | 'hasCustomer'
>;

/** What is known of the account while there is nothing to redeem from. */
export function AccountNotice({
  autoStatus,
  balance,
  customerLabel,
  hasCustomer,
}: AccountNoticeProps) {
  // A label of blanks trims to an empty string, which || replaces and ?? would not.
  const name = customerLabel?.trim() || 'Este cliente';
  // The automatic lookup reports 'new', while the button's lookup stays 'idle' and brings a
  // balance whose found is false. A missing balance gives undefined here and doesn't count as new.
  const isNew = autoStatus === 'new' || balance?.found === false;
  return (
    <>
      {autoStatus === 'looking' && (
        <Text variant="caption" tone="muted" aria-live="polite">
          Buscando la cuenta de {name}…
        </Text>
      )}
      {autoStatus === 'none' && (
        <Callout
          title={`${name} no tiene teléfono ni email en su ficha`}
          description="Escribí el dato con el que quiere acumular."
        />
      )}
      {autoStatus === 'error' && (
        <Callout
          variant="warning"
          title="No se pudo consultar la cuenta del cliente"
          description="Buscá su teléfono, email o RUT a mano."
        />
      )}
      {isNew && (
        <Callout
          title={
            hasCustomer
              ? `${name} todavía no tiene cuenta`
              : 'Todavía no hay una cuenta con ese dato'
          }
          description="Se le abrirá con el dato del campo al cobrar. Podés cambiarlo antes."
        />
      )}
      {!isNew && !balance && (
        <Text variant="caption" tone="faint">
          Buscá al cliente por su teléfono, email o RUT para ver su saldo.
        </Text>
      )}
    </>
  );
}

/*
 * Draws the address, the optional fee and the dispatch choice of a delivery, holding no state:
 * values and setters all come from the draft passed in.
 */
import { MoneyTextField, TextField } from '@/ui';
import type { DeliveryDraft } from '../useDeliveryDraft';
import { DispatchSelector } from './DispatchSelector';

export const DeliveryFields = ({ delivery }: { delivery: DeliveryDraft }) => (
  <>
    <TextField
      label="Dirección de entrega"
      placeholder="Calle, número, referencia"
      maxLength={200}
      value={delivery.address}
      onChangeText={delivery.setAddress}
    />
    <MoneyTextField
      label="Cargo de envío (opcional)"
      placeholder="0"
      value={delivery.fee}
      onChangeText={delivery.setFee}
    />
    <DispatchSelector {...delivery} />
  </>
);

/*
 * Holds the address, city and phone inputs that the form sheet and the creation page share; the
 * values stay with the caller, and each keystroke goes back through a callback.
 */
import type { ReactNode } from 'react';
import { FieldPair, TextField } from '@/ui';

type AddressFieldsProps = {
  fields: { address: string; city: string };
  /**
   * Gets one field at a time, so the caller has to merge it into the rest and not replace its
   * fields with it.
   */
  change: (changes: { address: string } | { city: string }) => void;
  /** Shares the line of the city. */
  beside: ReactNode;
};

export const AddressFields = ({ fields, change, beside }: AddressFieldsProps) => (
  <>
    <TextField
      label="Dirección"
      placeholder="Opcional"
      value={fields.address}
      onChangeText={(address) => change({ address })}
    />
    <FieldPair>
      <TextField
        label="Ciudad"
        placeholder="Opcional"
        value={fields.city}
        onChangeText={(city) => change({ city })}
      />
      {beside}
    </FieldPair>
  </>
);

type PhoneFieldProps = { value: string; onChange: (phone: string) => void };

/**
 * Hands the text on as it was typed: nothing is formatted or checked here.
 */
export const PhoneField = ({ value, onChange }: PhoneFieldProps) => (
  <TextField
    label="Teléfono"
    placeholder="Opcional"
    keyboardType="phone-pad"
    value={value}
    onChangeText={onChange}
  />
);

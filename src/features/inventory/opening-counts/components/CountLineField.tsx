/*
 * Renders the quantity field for one line of a correction, with the recorded count as its
 * placeholder.
 */
import { formatQuantity } from '@/core/text/quantity';
import type { OpeningCountEntryLine } from '@/domain/stock/opening-counts/types';
import { QuantityField } from '@/ui';

type CountLineFieldProps = {
  line: OpeningCountEntryLine;
  value?: string;
  disabled: boolean;
  onChange: (text: string) => void;
};

/**
 * An undefined value becomes an empty text, so the field stays controlled before anything has been
 * typed.
 */
export const CountLineField = ({ line, value = '', disabled, onChange }: CountLineFieldProps) => (
  <QuantityField
    label={`${line.name} — contado (${line.unit})`}
    placeholder={formatQuantity(line.countedQuantity)}
    unit={line.unit}
    inParts
    editable={!disabled}
    value={value}
    onChangeText={onChange}
  />
);

import { trimQty } from '@/core/text/inventory';
import type { OpeningCountEntryLine } from '@/domain/stock/opening-counts/types';
import { TextField } from '@/ui';

type CountLineFieldProps = {
  line: OpeningCountEntryLine;
  value?: string;
  disabled: boolean;
  onChange: (text: string) => void;
};

export const CountLineField = ({ line, value = '', disabled, onChange }: CountLineFieldProps) => (
  <TextField
    label={`${line.name} — contado (${line.unit})`}
    placeholder={trimQty(line.countedQuantity)}
    keyboardType="decimal-pad"
    editable={!disabled}
    value={value}
    onChangeText={onChange}
  />
);

/*
 * Takes the two ends of a date range as text and hands each edit to the caller with the outer
 * spaces cut off. It keeps no state and checks no format, so a half-typed date is passed on as it
 * stands.
 */
import { FieldPair, TextField } from '@/ui';

type DatePairProps = {
  from: string;
  to: string;
  onChangeFrom: (date: string) => void;
  onChangeTo: (date: string) => void;
};

export const DatePair = ({ from, to, onChangeFrom, onChangeTo }: DatePairProps) => (
  <FieldPair>
    <DateField label="Desde (AAAA-MM-DD)" value={from} onChangeText={onChangeFrom} />
    <DateField label="Hasta (AAAA-MM-DD)" value={to} onChangeText={onChangeTo} />
  </FieldPair>
);

type DateFieldProps = { label: string; value: string; onChangeText: (date: string) => void };

/**
 * `onChangeText` is taken out of the rest so that the trimming handler wraps it. Ten characters
 * are just enough for AAAA-MM-DD.
 */
const DateField = ({ onChangeText, ...field }: DateFieldProps) => (
  <TextField
    {...field}
    placeholder="Opcional"
    autoCapitalize="none"
    keyboardType="numbers-and-punctuation"
    maxLength={10}
    onChangeText={(text) => onChangeText(text.trim())}
  />
);

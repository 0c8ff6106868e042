/*
 * Offers a start and an end time as two text fields side by side. The values belong to the caller,
 * and each field hands back both what is typed and, on leaving, the completed form.
 */
import { FieldPair, TextField } from '@/ui';
import { hhmmToMinutes, minutesToHHMM } from '../dayTimes';

type TimePairProps = {
  /** "HH:MM", as `end`. */
  start: string;
  end: string;
  /** An example of both. */
  placeholders: readonly [string, string];
  onChangeStart: (time: string) => void;
  onChangeEnd: (time: string) => void;
};

export const TimePair = ({
  start,
  end,
  placeholders,
  onChangeStart,
  onChangeEnd,
}: TimePairProps) => (
  <FieldPair>
    <TimeField
      label="Inicio"
      placeholder={placeholders[0]}
      value={start}
      onChangeText={onChangeStart}
    />
    <TimeField label="Fin" placeholder={placeholders[1]} value={end} onChangeText={onChangeEnd} />
  </FieldPair>
);

type TimeFieldProps = {
  label: string;
  placeholder: string;
  value: string;
  onChangeText: (time: string) => void;
};

/** What was typed in short, such as "22", is written out once it is whole. */
function TimeField(field: TimeFieldProps) {
  // Null means that the text is no time of day, and it then stays as typed: "9" is minute 540 and
  // becomes "09:00", while "25" is left alone. The caller hears of a completion only if it differs
  // from the text.
  const minute = hhmmToMinutes(field.value);
  const written = minute === null ? field.value : minutesToHHMM(minute);
  return (
    <TextField
      {...field}
      keyboardType="numbers-and-punctuation"
      onLeave={() => written !== field.value && field.onChangeText(written)}
    />
  );
}

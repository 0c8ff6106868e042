import { useAppColor } from '../appColor';
import { SearchField } from './SearchField';

type ListSearchFieldProps = {
  /** What is looked for, as in "Buscar ingrediente". */
  label: string;
  text: string;
  onChange: (text: string) => void;
};

/** Finds something in the list below it. */
export function ListSearchField({ label, text, onChange }: ListSearchFieldProps) {
  const color = useAppColor();
  return (
    <SearchField
      aria-label={label}
      placeholder={`${label}…`}
      autoCapitalize="none"
      clearLabel="Limpiar búsqueda"
      focusColor={color}
      value={text}
      onChangeText={onChange}
    />
  );
}

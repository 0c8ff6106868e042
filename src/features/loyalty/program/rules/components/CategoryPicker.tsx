import { useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import { Select } from '@/ui';

type CategoryPickerProps = {
  /** A category's id, empty for none. */
  value: string;
  onChange: (categoryId: string) => void;
};

export function CategoryPicker({ value, onChange }: CategoryPickerProps) {
  const { data: categories = [], isLoading } = useAllCategories();
  // A hidden one stays on show where it was chosen before.
  const offered = categories.filter(({ id, isActive }) => isActive !== false || id === value);
  return (
    <Select
      label="Categoría"
      placeholder={isLoading ? 'Cargando…' : 'Selecciona una categoría'}
      allowClear
      options={offered.map(({ id, name }) => ({ value: id, label: name }))}
      value={value || null}
      onChange={(id) => onChange(id ?? '')}
    />
  );
}

import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import { Select } from '@/ui';

type CategoryPickerProps = {
  /** A category's id, empty for none. */
  value: string;
  onChange: (categoryId: string) => void;
};

export function CategoryPicker({ value, onChange }: CategoryPickerProps) {
  const { data: categories = [], isLoading } = useCategories();
  return (
    <Select
      label="Categoría"
      placeholder={isLoading ? 'Cargando…' : 'Selecciona una categoría'}
      allowClear
      options={categories.map(({ id, name }) => ({ value: id, label: name }))}
      value={value || null}
      onChange={(id) => onChange(id ?? '')}
    />
  );
}

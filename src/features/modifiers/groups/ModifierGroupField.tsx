import type { ModifierGroup } from '@/domain/modifiers/types';
import { Select } from '@/ui';

type ModifierGroupFieldProps = {
  value: string | null;
  groups: readonly ModifierGroup[];
  onChange: (id: string) => void;
};

export const ModifierGroupField = ({ value, groups, onChange }: ModifierGroupFieldProps) => (
  <Select
    label="Grupo*"
    placeholder="Elegí un grupo"
    value={value}
    options={groups.map(({ id, name }) => ({ value: id, label: name }))}
    onChange={(id) => id && onChange(id)}
  />
);

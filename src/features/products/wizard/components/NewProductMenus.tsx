import BookOpen from 'lucide-react-native/icons/book-open';
import { FormSection, Text, ToggleChips } from '@/ui';
import type { useNewProductMenus } from '../useNewProductMenus';

export function NewProductMenus({
  options,
  chosen,
  toggle,
}: ReturnType<typeof useNewProductMenus>) {
  if (options.length === 0) return null;
  return (
    <FormSection icon={BookOpen} title="En qué menús aparece">
      <Text variant="caption" tone="muted">
        Mientras rige un menú, la terminal solo vende lo que está en él.
      </Text>
      <ToggleChips label="Menús" options={options} values={chosen} onToggle={toggle} />
    </FormSection>
  );
}

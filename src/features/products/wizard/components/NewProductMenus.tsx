/*
 * Lets a new product be put on menus, using the options and toggle from useNewProductMenus. A
 * warning about unsold hours joins the chips only when there is such a text and isSoldByMenu holds
 * for the fields.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import { isSoldByMenu } from '@/domain/catalog/menus/unsoldHours';
import { Callout, FormSection, Text, ToggleChips } from '@/ui';
import type { ProductFields } from '../productFields';
import type { useNewProductMenus } from '../useNewProductMenus';

type NewProductMenusProps = ReturnType<typeof useNewProductMenus> & { fields: ProductFields };

export function NewProductMenus({
  fields,
  options,
  chosen,
  unsoldHours,
  toggle,
}: NewProductMenusProps) {
  // With no menus to choose from, the whole section is left out.
  if (options.length === 0) return null;
  return (
    <FormSection icon={BookOpen} title="En qué menús aparece">
      <Text variant="caption" tone="muted">
        Mientras rige un menú, la terminal solo vende lo que está en él.
      </Text>
      <ToggleChips label="Menús" options={options} values={chosen} onToggle={toggle} />
      {unsoldHours && isSoldByMenu(fields) ? (
        <Callout variant="warning" title={unsoldHours} />
      ) : null}
    </FormSection>
  );
}

/*
 * Puts an assignment's exceptions in a collapsible section, for those who may manage modifiers.
 */
import Split from 'lucide-react-native/icons/split';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { FormCollapsible } from '@/ui';
import { RuleExceptions, type RuleExceptionsProps } from './components/RuleExceptions';

/** What an assignment does differently in some sales. Loads when somebody looks. */
export function ModifierAdvancedRules(assignment: RuleExceptionsProps) {
  // Without the permission RuleExceptions never mounts, so nothing of it runs for somebody who
  // couldn't use it.
  if (!useCan(PERMISSIONS.CATALOG_MODIFIERS_MANAGE)) return null;
  return (
    <FormCollapsible icon={Split} title="Excepciones por presentación o consumo">
      <RuleExceptions {...assignment} />
    </FormCollapsible>
  );
}

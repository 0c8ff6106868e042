/*
 * Lets somebody pick the group to assign, or create one without leaving the form. A group made
 * here is kept in local state and listed beside the available ones, then selected at once.
 */
import Layers from 'lucide-react-native/icons/layers';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { useCanEdit } from '@/core/permissions/accessLevels';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { Button, FormSection } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { CreateModifierGroupSheet } from '../../groups/CreateModifierGroupSheet';
import { ModifierGroupField } from '../../groups/ModifierGroupField';
import type { ModifierAssignForm } from '../useModifierAssignForm';

type GroupSectionProps = { form: ModifierAssignForm; availableGroups: readonly ModifierGroup[] };

/** Chooses the group to assign, which may be made on the spot. */
export function GroupSection({ form, availableGroups }: GroupSectionProps) {
  // `availableGroups` comes from the parent and may not have the new group yet; without this copy
  // the field would hold an id that isn't among its groups.
  const [created, setCreated] = useState<readonly ModifierGroup[]>([]);
  const [isCreating, setCreating] = useState(false);
  const isEditor = useCanEdit('catalog.modifier');
  const { accent } = useAppControlColors();
  // Drops the local copy once the parent's list has caught up. With B created here and A and B
  // available, B is listed once.
  const isNew = ({ id }: ModifierGroup) => !availableGroups.some((group) => group.id === id);
  // Selects the new group as if it had been picked, and closes the creation sheet.
  const use = (group: ModifierGroup) => {
    setCreated([...created, group]);
    form.change({ modifierGroupId: group.id });
    setCreating(false);
  };
  return (
    <FormSection icon={Layers} title="Grupo de opciones">
      <ModifierGroupField
        value={form.fields.modifierGroupId}
        groups={[...availableGroups, ...created.filter(isNew)]}
        onChange={(modifierGroupId) => form.change({ modifierGroupId })}
      />
      {isEditor ? (
        <Button
          title="Crear un grupo nuevo"
          variant="ghost"
          leading={<Plus size={18} color={accent} />}
          onPress={() => setCreating(true)}
        />
      ) : null}
      {isCreating ? (
        <CreateModifierGroupSheet onClose={() => setCreating(false)} onUse={use} />
      ) : null}
    </FormSection>
  );
}

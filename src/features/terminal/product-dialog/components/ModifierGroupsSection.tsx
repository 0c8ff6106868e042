import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import { useState } from 'react';
import {
  firstOpenModifierGroup,
  isCollapsible,
} from '@/domain/catalog/modifier-selection/groupRules';
import { ProductSection } from '../ProductSection';
import type { ModifierChooser } from '../useModifierSelection';
import { ModifierGroupSection } from './ModifierGroupSection';

/** The groups of options. Of those that fold, at most one is open. */
export function ModifierGroupsSection({ chooser }: { chooser: ModifierChooser }) {
  const { groups, selection } = chooser;
  const [openId, setOpenId] = useState(() => firstOpenModifierGroup(groups));
  // It stays as it was at first: the options must not move under a finger that taps twice.
  const [showHeader] = useState(() => !groups.some(({ groupId }) => selection[groupId]?.length));
  return (
    <ProductSection title="Modificadores" icon={SlidersHorizontal} showHeader={showHeader}>
      {groups.map((group) => (
        <ModifierGroupSection
          key={group.pmgId}
          group={group}
          chooser={chooser}
          open={!isCollapsible(group) || group.groupId === openId}
          onOpenChange={(open) => setOpenId(open ? group.groupId : null)}
        />
      ))}
    </ProductSection>
  );
}

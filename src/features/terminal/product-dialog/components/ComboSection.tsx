/*
 * Shows what a combo is made of: warnings first, then the parts that come with it, then a card for
 * each group that has members. A loading text takes the place of all this until the chooser is
 * there. The choices live in the chooser alone: the rows are drawn from it, and taps go back
 * through `toggleExcluded` and `toggleMember`.
 */
import Boxes from 'lucide-react-native/icons/boxes';
import { fewOf } from '@/core/text/fewOf';
import { Callout, Text, useAppColor } from '@/ui';
import { colors } from '@/ui/tokens';
import { type ComboGroup, hasEnoughMembers } from '../combo';
import { ProductSection } from '../ProductSection';
import type { ComboChooser } from '../useComboChoices';
import { ComboComponent } from './ComboComponent';
import { RowsCard } from './RowsCard';

/** `chooser` is missing while the components load. */
export const ComboSection = ({ chooser }: { chooser: ComboChooser | undefined }) => (
  <ProductSection title="Arma tu combo" icon={Boxes}>
    {chooser ? (
      <>
        {chooser.lost.length > 0 ? (
          <Callout
            variant="warning"
            title={`Va sin ${fewOf(chooser.lost)}`}
            description="Se eliminó del catálogo, y el combo cuesta lo mismo. Avisale al cliente."
          />
        ) : null}
        {chooser.soldOut.length > 0 ? (
          <Callout
            variant="warning"
            title={`Agotado: ${fewOf(chooser.soldOut)}`}
            description={
              chooser.isUnsellable
                ? 'Falta stock: por ahora el combo no se puede vender.'
                : 'El combo cuesta lo mismo. Avisale al cliente antes de cobrar.'
            }
          />
        ) : null}
        {chooser.combo.parts.length > 0 ? <FixedParts chooser={chooser} /> : null}
        {chooser.combo.groups
          .filter(({ members }) => members.length > 0)
          .map((group) => (
            <ChoiceGroup key={group.id} group={group} chooser={chooser} />
          ))}
      </>
    ) : (
      <Text variant="caption" tone="muted">
        Cargando opciones del combo…
      </Text>
    )}
  </ProductSection>
);

/**
 * Parts count as taken until they are excluded, so `isOn` is the opposite of what the chooser
 * stores. Only optional parts get an `onToggle`; the others become rows that cannot be pressed.
 */
const FixedParts = ({ chooser }: { chooser: ComboChooser }) => (
  <RowsCard title="Incluye">
    {chooser.combo.parts.map((part) => {
      // Asking for `optional` first keeps a fixed part on even if `excluded` had an entry for it.
      // A part without an entry counts as taken.
      const isLeftOut = part.optional && Boolean(chooser.choices.excluded[part.id]);
      return (
        <ComboComponent
          key={part.id}
          item={part}
          chooser={chooser}
          isOn={!isLeftOut}
          isStruck={isLeftOut}
          aside={part.optional ? 'opcional' : 'fijo'}
          onToggle={part.optional ? () => chooser.toggleExcluded(part.id) : undefined}
        />
      );
    })}
  </RowsCard>
);

type ChoiceGroupProps = { group: ComboGroup; chooser: ComboChooser };

function ChoiceGroup({ group, chooser }: ChoiceGroupProps) {
  const appColor = useAppColor();
  const { id, name, minSelect, maxSelect, members } = group;
  // Both the colour of the badge and the look of the card follow this one value, so they cannot
  // disagree.
  const isMet = hasEnoughMembers(group, chooser.choices);
  // Equal limits shrink to one number: 2 and 2 give "Elegí 2", while 1 and 3 give "Elegí 1–3".
  const range = minSelect === maxSelect ? maxSelect : `${minSelect}–${maxSelect}`;
  return (
    <RowsCard
      title={name}
      badge={{ label: `Elegí ${range}`, color: isMet ? appColor : colors.warning }}
      isUnmet={!isMet}
    >
      {members.map((member) => {
        // A group nobody has touched may have no list yet, which counts as not chosen. Rows stay
        // pressable when `maxSelect` is reached; `toggleMember` gets the whole group and decides
        // what such a tap does.
        const isChosen = Boolean(chooser.choices.groupChoice[id]?.includes(member.id));
        return (
          <ComboComponent
            key={member.id}
            item={member}
            chooser={chooser}
            isOn={isChosen}
            isTinted={isChosen}
            onToggle={() => chooser.toggleMember(group, member.id)}
          />
        );
      })}
    </RowsCard>
  );
}

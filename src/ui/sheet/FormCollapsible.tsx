/*
 * Shows a form section that folds behind its title. Its children are mounted at the first opening
 * and from then on only hidden, so their state outlives the folding. Through `UnfoldContext`
 * something inside can ask for the section to be opened and go on once it is; nested sections open
 * from the outside in.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { type ReactNode, use, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { colors, font, space } from '../tokens';
import { SectionIcon } from './SectionIcon';
import { UnfoldContext } from './unfolding';

type FormCollapsibleProps = {
  icon: Icon;
  title: string;
  /** Read once, when the section first shows. */
  defaultOpen?: boolean;
  children?: ReactNode;
};

export function FormCollapsible({
  icon,
  title,
  defaultOpen = false,
  children,
}: FormCollapsibleProps) {
  const [isOpen, setOpen] = useState(defaultOpen);
  // Goes from false to true once and never back. `unfold` needn't set it, because only children
  // that are already mounted can reach that function.
  const [hasOpened, setOpened] = useState(defaultOpen);
  const unfoldAround = use(UnfoldContext);
  const onceOpen = useRef<(() => void) | null>(null);
  // Runs after the open content is committed, so the waiting step finds it displayed. Clearing the
  // ref keeps a later opening by hand from repeating that step.
  useEffect(() => {
    if (!isOpen) return;
    onceOpen.current?.();
    onceOpen.current = null;
  }, [isOpen]);
  const unfold = (goOn: () => void) =>
    unfoldAround(() => {
      // Already open, `setOpen(true)` would change nothing and the effect wouldn't run, so the
      // step is called directly.
      if (isOpen) return goOn();
      onceOpen.current = goOn;
      setOpen(true);
    });
  return (
    <View style={styles.section}>
      <Pressable
        role="button"
        aria-label={title}
        aria-expanded={isOpen}
        accessibilityHint="Muestra u oculta opciones avanzadas"
        onPress={() => {
          setOpen(!isOpen);
          setOpened(true);
        }}
        style={({ pressed }) => [styles.header, pressed && styles.pressed]}
      >
        <SectionIcon icon={icon} />
        <Text variant="label" tone="muted" style={styles.title}>
          {title}
        </Text>
        <View style={isOpen && styles.turned}>
          <ChevronDown size={18} color={colors.textMuted} />
        </View>
      </Pressable>
      {/* Folded away, it keeps what was typed. */}
      {hasOpened ? (
        <UnfoldContext value={unfold}>
          <View style={isOpen ? styles.content : styles.hidden}>{children}</View>
        </UnfoldContext>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.md },
  header: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  title: { flex: 1, fontWeight: font.weight.medium },
  content: { gap: space.md },
  hidden: { display: 'none' },
  turned: { transform: [{ rotate: '180deg' }] },
  pressed: { opacity: 0.7 },
});

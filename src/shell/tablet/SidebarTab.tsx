/*
 * Draws a small glass tab at the left edge that clears isSidebarCollapsed in the shell store when
 * pressed. It doesn't check that flag itself, so its parent decides when it shows.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet } from 'react-native';
import { Glass } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors } from '@/ui/tokens';
import { useShellStore } from '../shellStore';

/** Brings the collapsed navigation column back. */
export function SidebarTab() {
  const setCollapsed = useShellStore((state) => state.setSidebarCollapsed);
  // The tab is 24 wide and the slop adds 20 on its right, which makes 44 to touch.
  return (
    <Pressable
      role="button"
      aria-label="Mostrar barra de sub-apps"
      hitSlop={{ right: 20 }}
      onPress={() => setCollapsed(false)}
      style={({ pressed }) => [styles.place, pressed && styles.pressed]}
    >
      <Glass interactive style={styles.tab}>
        <ChevronRight size={18} color={colors.text} />
      </Glass>
    </Pressable>
  );
}

/**
 * Only the right corners are rounded, because the left side sits flush with the edge.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, top: '46%' },
  pressed: { opacity: 0.7 },
  tab: {
    width: 24,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopRightRadius: 14,
    borderBottomRightRadius: 14,
  },
});

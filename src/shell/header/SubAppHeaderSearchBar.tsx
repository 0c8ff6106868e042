/*
 * Replaces the header's usual row during a search: a close button and a text field that takes the
 * focus as soon as it appears. The text lives with the caller, which gets each change through
 * `onChangeText`.
 */
import X from 'lucide-react-native/icons/x';
import { StyleSheet, View } from 'react-native';
import { SearchField } from '@/ui';
import { colors, radius } from '@/ui/tokens';
import { HeaderButton } from './HeaderButton';
import { HeaderRow } from './HeaderRow';

type SubAppHeaderSearchBarProps = {
  readonly top: number;
  readonly value: string;
  readonly onChangeText: (text: string) => void;
  readonly onClose: () => void;
};

/**
 * After `top` and `onClose` are taken out, `field` holds just `value` and `onChangeText`.
 */
export const SubAppHeaderSearchBar = ({ top, onClose, ...field }: SubAppHeaderSearchBarProps) => (
  <HeaderRow top={top}>
    <HeaderButton icon={X} label="Cerrar búsqueda" onPress={onClose} />
    <View style={styles.field}>
      <SearchField
        {...field}
        autoFocus
        editable
        aria-label="Buscar"
        placeholder="Buscar…"
        focusColor={colors.navHighlight}
        inputStyle={styles.input}
      />
    </View>
  </HeaderRow>
);

/**
 * The input fills the 44 points of `HeaderRow`, with no vertical padding taken from the text.
 */
const styles = StyleSheet.create({
  field: { flex: 1 },
  input: {
    height: 44,
    minHeight: 44,
    paddingVertical: 0,
    borderRadius: radius.pill,
    fontSize: 15,
    backgroundColor: colors.surfaceAlt,
  },
});

/*
 * Wraps a TextField with a search icon, a border that shows the focus and an optional button to
 * clear it. The text belongs to the owner, so clearing only hands an empty string to onChangeText.
 * Focus is tracked here, for the border and for reporting a search.
 */
import Search from 'lucide-react-native/icons/search';
import X from 'lucide-react-native/icons/x';
import { type ComponentProps, useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { modality } from '@/platform/modality';
import { Pressable } from '../motion/Pressable';
import { TypedWorkContext } from '../sheet/typedWork';
import { useReportedSearch } from '../toast/searching';
import { colors } from '../tokens';
import { TextField } from './TextField';

type SearchFieldProps = Omit<ComponentProps<typeof TextField>, 'label' | 'style'> & {
  /** The border's colour while the field has the focus. */
  focusColor: string;
  /** Names a button that empties the field. */
  clearLabel?: string;
  inputStyle?: StyleProp<TextStyle>;
};

export function SearchField({ focusColor, clearLabel, inputStyle, ...field }: SearchFieldProps) {
  const [isFocused, setFocused] = useState(false);
  // An empty field has nothing to clear, and a field without a value prop never gets the button.
  const hasClearButton = Boolean(clearLabel && field.value);
  // Focus alone doesn't count as a search: it takes text as well.
  useReportedSearch(isFocused && Boolean(field.value));
  // The null context hides a surrounding one from the TextField. The caller's props override the
  // defaults before them, while the focus handlers come later and win.
  return (
    <View>
      <TypedWorkContext value={null}>
        <TextField
          autoCorrect={false}
          returnKeyType="search"
          {...modality.staysOnEnter}
          {...field}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          style={[
            styles.input,
            hasClearButton && styles.besideClear,
            { borderColor: isFocused ? focusColor : colors.navHighlight },
            inputStyle,
          ]}
        />
      </TypedWorkContext>
      <View style={styles.icon}>
        <Search size={18} color={colors.textMuted} />
      </View>
      {hasClearButton ? (
        <Pressable
          role="button"
          aria-label={clearLabel}
          hitSlop={10}
          onPress={() => field.onChangeText?.('')}
          style={({ pressed }) => [styles.clear, pressed && styles.pressed]}
        >
          <X size={16} color={colors.textMuted} />
        </Pressable>
      ) : null}
    </View>
  );
}

/**
 * Text starts past 42, clear of the icon that ends at 14 + 18 = 32. The clear button reaches 8 +
 * 28 = 36 points in from the right, so the text stops 42 short there too.
 */
const styles = StyleSheet.create({
  input: { borderWidth: 1, borderRadius: 14, paddingLeft: 42, paddingRight: 14 },
  besideClear: { paddingRight: 42 },
  icon: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 14,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  clear: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 8,
    width: 28,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.6 },
});

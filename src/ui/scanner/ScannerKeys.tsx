import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, TextInput } from 'react-native';
import { onCodeInField } from './codesInFields';

export type ScannerKeysProps = {
  /** `at` is in milliseconds. Answers whether the key came from a scanner. */
  onKey: (key: string, at: number) => boolean;
  /** Something lies over the screen. */
  isCovered: boolean;
};

const LOOK_FOR_FOCUS_MS = 500;

/**
 * Hears what a scanner types while no field has the focus. Android hands keys to text fields only, so
 * this is one that nobody sees. It gives whole lines, which came when their Enter did.
 */
export function ScannerKeys({ onKey }: ScannerKeysProps) {
  const field = useRef<TextInput>(null);
  /** What was handed on and may still stand in the field. */
  const done = useRef('');
  const handOn = (code: string, at: number) => {
    for (const key of [...code, 'Enter']) onKey(key, at);
  };
  const handOnLatest = useEffectEvent(handOn);
  useEffect(() => onCodeInField((code, at) => handOnLatest(code, at)), []);
  useEffect(() => {
    // Nothing tells when another field lets go of the focus.
    const timer = setInterval(() => {
      if (!TextInput.State.currentlyFocusedInput()) field.current?.focus();
    }, LOOK_FOR_FOCUS_MS);
    return () => clearInterval(timer);
  }, []);
  return (
    <TextInput
      ref={field}
      showSoftInputOnFocus={false}
      submitBehavior="submit"
      autoCorrect={false}
      autoCapitalize="none"
      autoComplete="off"
      importantForAutofill="no"
      caretHidden
      accessible={false}
      importantForAccessibility="no"
      onChangeText={(text) => {
        const isCleared = text.length <= done.current.length || !text.startsWith(done.current);
        if (isCleared) done.current = '';
      }}
      onSubmitEditing={({ nativeEvent: { text }, timeStamp }) => {
        handOn(text.slice(done.current.length), timeStamp);
        done.current = text;
        // Android refuses it when the last key has arrived together with its Enter.
        field.current?.clear();
      }}
      style={styles.unseen}
    />
  );
}

const styles = StyleSheet.create({
  unseen: { position: 'absolute', width: 1, height: 1, opacity: 0, pointerEvents: 'none' },
});

import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, TextInput } from 'react-native';
import { onLostCode } from './lostCodes';

export type ScannerKeysProps = {
  /** `at` is in milliseconds. Answers whether the key came from a scanner. */
  onKey: (key: string, at: number) => boolean;
  /** Something lies over the screen. */
  isCovered: boolean;
  /** A code went into a field, which has given it up again. It has to be scanned once more. */
  onLost: () => void;
};

const LOOK_FOR_FOCUS_MS = 500;

/**
 * Hears what a scanner types while no field has the focus. Android hands keys to text fields only, so
 * this is one that nobody sees. It gives whole lines, which came when their Enter did.
 */
export function ScannerKeys({ onKey, onLost }: ScannerKeysProps) {
  const field = useRef<TextInput>(null);
  /** What was handed on and may still stand in the field. */
  const done = useRef('');
  const hearOfLost = useEffectEvent(onLost);
  useEffect(() => onLostCode(() => hearOfLost()), []);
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
        for (const key of [...text.slice(done.current.length), 'Enter']) onKey(key, timeStamp);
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

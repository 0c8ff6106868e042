import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { inOneParagraph } from '@/core/text/inOneParagraph';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import type { TextProps } from '@/ui/text/Text';
import { font } from '@/ui/tokens';
import { isNoteTooLong } from './isNoteTooLong';

/** Whatever is written at the terminal shows whole. */
const SHORT = 200;

type LongNoteProps = Omit<TextProps, 'children'> & {
  label?: string;
  note: string;
  /** How many letters of it show at once. */
  short?: number;
};

/** What a guest wrote. Of a long note only the beginning, until somebody wants to read all of it. */
export function LongNote({ label = '', note, short = SHORT, ...text }: LongNoteProps) {
  const [isOpen, setOpen] = useState(false);
  const whole = inOneParagraph(note);
  const isLong = isNoteTooLong(whole, short);
  return (
    <>
      <Text {...text}>
        {label + (isLong && !isOpen ? `${whole.slice(0, short).trimEnd()}…` : whole)}
      </Text>
      {isLong ? (
        <Pressable
          role="button"
          aria-expanded={isOpen}
          hitSlop={8}
          onPress={() => setOpen(!isOpen)}
          style={styles.more}
        >
          <Text variant="caption" tone="accent" style={styles.strong}>
            {isOpen ? 'Ver menos' : 'Ver la nota completa'}
          </Text>
        </Pressable>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  more: { alignSelf: 'flex-start', minHeight: 32, justifyContent: 'center' },
  strong: { fontWeight: font.weight.bold },
});

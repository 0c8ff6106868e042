import { Text, tabularNums } from '@/ui';
import { colors } from '@/ui/tokens';

type NoteLengthProps = { note: string; longest: number };

/** How much room a note has left. A full one takes no further letter, and whatever is pasted ends there. */
export const NoteLength = ({ note, longest }: NoteLengthProps) => (
  <Text
    variant="caption"
    tone="faint"
    style={[tabularNums, note.length >= longest && { color: colors.warning }]}
  >
    {`${note.length}/${longest}`}
  </Text>
);

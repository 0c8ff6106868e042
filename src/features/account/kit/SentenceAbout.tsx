import { Text } from '@/ui';
import { authColors, font } from '@/ui/tokens';

type SentenceAboutProps = { before: string; subject: string; after: string };

/** For the text under a header: a sentence whose subject stands out. */
export const SentenceAbout = ({ before, subject, after }: SentenceAboutProps) => (
  <>
    {before}
    <Text variant="caption" style={{ fontWeight: font.weight.bold, color: authColors.text }}>
      {subject}
    </Text>
    {after}
  </>
);

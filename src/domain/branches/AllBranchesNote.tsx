import { Text } from '@/ui';
import { useHasSeveralBranches } from './useHasSeveralBranches';

/** Under what people set while they see the name of one branch, though it holds for all of them. */
export function AllBranchesNote({ text }: { text: string }) {
  const isNews = useHasSeveralBranches();
  return isNews ? (
    <Text variant="caption" tone="muted">
      {text}
    </Text>
  ) : null;
}

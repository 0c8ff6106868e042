import { space } from '@/ui/tokens';

/** The content of the pages that edit a part of one product. */
export const editorPageStyle = {
  width: '100%',
  maxWidth: 760,
  alignSelf: 'center',
  gap: space.lg,
} as const;

/*
 * Shows a skeleton until the hours editor's state is hydrated, then the preview above the shared
 * editor body, which works on the state passed in by the caller.
 */
import { OpeningHoursEditorBody } from '@/domain/branches/opening-hours/OpeningHoursEditorBody';
import type { OpeningHoursEditor } from '@/domain/branches/opening-hours/useOpeningHoursEditorState';
import { FormSkeleton } from '@/ui';
import { HoursPreview } from '../previews/HoursPreview';

export const HoursStep = ({ state }: { state: OpeningHoursEditor }) =>
  !state.hydrated ? (
    <FormSkeleton />
  ) : (
    <>
      <HoursPreview />
      <OpeningHoursEditorBody state={state} />
    </>
  );

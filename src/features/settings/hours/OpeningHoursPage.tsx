/*
 * Lets the opening hours of the current branch be edited and saved together. The outer component
 * only picks the branch; the inner one joins the branch query, on which the page loads or fails,
 * with the editor state, which holds the edits and saves them.
 */
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranch } from '@/domain/branches/branchQueries';
import { OpeningHoursEditorBody } from '@/domain/branches/opening-hours/OpeningHoursEditorBody';
import { useOpeningHoursEditorState } from '@/domain/branches/opening-hours/useOpeningHoursEditorState';
import { useHideDock } from '@/shell/dock/useHideDock';
import { RecordPage } from '@/shell/pages/RecordPage';
import { FormFooter, FormSkeleton } from '@/ui';

/** A week that was edited for one branch never reaches another one. */
export function OpeningHoursPage() {
  const branchId = useCurrentBranchId() ?? '';
  // The key makes React mount the inner component anew when the branch changes, which drops its
  // state. Without it, unsaved edits could stay in the editor while branchId already names another
  // branch.
  return <HoursOfBranch key={branchId} branchId={branchId} />;
}

function HoursOfBranch({ branchId }: { branchId: string }) {
  const branch = useBranch(branchId);
  const editor = useOpeningHoursEditorState(branchId);
  useHideDock();
  // Without canEdit there is no footer and so no way to save from here. With it, the button still
  // stays disabled while the meaning is 'sin-horario'.
  return (
    <RecordPage
      title="Horarios de atención"
      description={editor.canEdit ? 'Por día y franja' : 'Solo lectura'}
      query={branch}
      hasWork={editor.isChanged}
      errorLabel="No se pudo cargar el horario de esta sucursal."
      skeleton={<FormSkeleton />}
      footer={
        editor.canEdit ? (
          <FormFooter
            submitLabel="Guardar horarios"
            submitting={editor.isSaving}
            submitDisabled={editor.meaning === 'sin-horario'}
            onSubmit={() => void editor.handleSave()}
          />
        ) : null
      }
    >
      {() => <OpeningHoursEditorBody state={editor} />}
    </RecordPage>
  );
}

/*
 * Shows a warning in one of two forms. If the user's workspaces include the record's branch, it
 * names the branch and offers to switch; otherwise it only says who could open the record.
 */
import { changeBranch } from '@/core/session/changeBranch';
import { useMyWorkspaces } from '@/domain/branches/branchQueries';
import { Callout } from '@/ui';
import { leaveForms } from './leaveForms';

type OtherBranchNoteProps = {
  branchId: string;
  /** "Esta orden" */
  what: string;
};

/** In the place of a record that is worked on in another branch, with the way there. */
export function OtherBranchNote({ branchId, what }: OtherBranchNoteProps) {
  const branches = useMyWorkspaces().data?.items;
  const name = branches?.find((branch) => branch.branchId === branchId)?.branchName;
  // This also covers the time before the workspaces are loaded, so the note can still gain its
  // button.
  if (!name) {
    return (
      <Callout
        variant="warning"
        title={`${what} es de otra sucursal`}
        description="La puede abrir alguien que trabaje ahí."
      />
    );
  }
  return (
    <Callout
      variant="warning"
      title={`${what} es de ${name}`}
      description="Cambiá a esa sucursal para verla y cobrarla."
      action={{
        label: `Cambiar a ${name}`,
        // The switch is handed over as a callback, so `leaveForms` comes first.
        onPress: () => leaveForms(() => void changeBranch(branchId)),
      }}
    />
  );
}

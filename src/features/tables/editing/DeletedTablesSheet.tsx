export type DeletedTablesSheetProps = { onClose: () => void };

export const DeletedTablesSheet = (_props: DeletedTablesSheetProps) => null;

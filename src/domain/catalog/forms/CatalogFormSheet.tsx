import type { ReactNode } from 'react';
import type { Failure } from '@/core/errors/failure';
import { DeleteRecordButton, FormSheet, type RecordDeletion } from '@/ui';
import { CatalogFormFooter } from './CatalogFormFooter';

type CatalogFormSheetProps = {
  title: string;
  submitLabel: string;
  form: {
    isChanged: boolean;
    isPending: boolean;
    isDeleting: boolean;
    failure: Failure | null;
    submit: () => void;
    remove: () => void;
  };
  /** How the record is deleted, once it exists. */
  deletion?: RecordDeletion | false;
  /** Something else has to end before saving. */
  isBusy?: boolean;
  /** Every new value shows the top of the form. */
  scrollResetKey?: string;
  onClose: () => void;
  children: ReactNode;
};

/** The form of one record of the catalogue: its fields, saving it and deleting it. */
export function CatalogFormSheet({
  title,
  submitLabel,
  form,
  deletion,
  isBusy = false,
  scrollResetKey,
  onClose,
  children,
}: CatalogFormSheetProps) {
  return (
    <FormSheet
      fullScreen
      title={title}
      scrollResetKey={scrollResetKey}
      hasWork={form.isChanged}
      footer={
        <CatalogFormFooter
          label={submitLabel}
          pending={form.isPending}
          disabled={form.isDeleting || isBusy}
          failure={form.failure}
          onSubmit={form.submit}
          onClose={onClose}
        />
      }
      onClose={onClose}
    >
      {children}
      {deletion ? <DeleteRecordButton deletion={deletion} form={form} /> : null}
    </FormSheet>
  );
}

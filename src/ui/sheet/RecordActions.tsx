import type { ReactNode } from 'react';
import type { Failure } from '@/core/errors/failure';
import { Button } from '../button/Button';
import { FailureNote } from '../state/FailureNote';
import { DeleteRecordButton, type RecordDeletion } from './DeleteRecordButton';

type RecordActionsProps = {
  submitLabel: string;
  form: {
    failure: Failure | null;
    isPending: boolean;
    isDeleting: boolean;
    submit: () => void;
    remove: () => void;
  };
  /** Missing where the record can't be deleted. */
  deletion?: RecordDeletion | false;
  /** What else can be done with the record. */
  children?: ReactNode;
};

/** The end of a record's form: why it was not saved, saving and deleting it. */
export const RecordActions = ({ submitLabel, form, deletion, children }: RecordActionsProps) => (
  <>
    <FailureNote failure={form.failure} />
    <Button
      title={submitLabel}
      loading={form.isPending}
      disabled={form.isDeleting}
      onPress={form.submit}
    />
    {children}
    {deletion ? <DeleteRecordButton deletion={deletion} form={form} /> : null}
  </>
);

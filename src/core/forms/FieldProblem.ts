/** Why a form isn't sent, where one field is to blame. Named by the first words of its label, it says so itself. */
export class FieldProblem {
  constructor(
    readonly field: string,
    readonly title: string,
  ) {}
}

export type FormProblem = string | FieldProblem;

export const isProblem = (read: unknown): read is FormProblem =>
  typeof read === 'string' || read instanceof FieldProblem;

/** What is asked for in one moment is done at once, and everybody gets the answer to all of it. */
export function gather<One, Answer>(work: (all: readonly One[]) => Promise<Answer>) {
  let moment: { all: One[]; answer: Promise<Answer> } | null = null;
  return (some: readonly One[]): Promise<Answer> => {
    if (!moment) {
      const all: One[] = [];
      const answer = Promise.resolve().then(() => {
        moment = null;
        return work(all);
      });
      moment = { all, answer };
    }
    moment.all.push(...some);
    return moment.answer;
  };
}

/** Runs one task after another; one that fails keeps none of the next from running. */
export function createQueue(ready: Promise<unknown> = Promise.resolve()) {
  let last = ready;
  return <Result>(task: () => Promise<Result>): Promise<Result> => {
    const result = last.then(task);
    last = result.catch(() => {});
    return result;
  };
}

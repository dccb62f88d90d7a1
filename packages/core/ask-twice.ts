const ASK_AGAIN_MS = 3_000;

/**
 * For what others wait for: a lost answer must not hold them up. The first answer counts. More than one repetition
 * would be too much for a service that is only slow.
 */
export async function askTwice<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    return await new Promise((resolve, reject) => {
      timer = setTimeout(() => ask().then(resolve, () => {}), ASK_AGAIN_MS);
      ask().then(resolve, reject);
    });
  } finally {
    clearTimeout(timer);
  }
}

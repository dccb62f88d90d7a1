const ASK_AGAIN_MS = 3_000;

/**
 * Asks a second time where no answer comes, as it may be lost and others wait for it. The first answer counts. A third
 * request would be too much for a service that is only slow.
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

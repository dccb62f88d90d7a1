import type { Answer, Host, Request } from "./host";

export function createFetch(host: Host) {
  class NativeResponse extends globalThis.expo.SharedObject {
    answer?: Answer;
    bodyUsed = false;
    redirected = false;
    get _rawHeaders() {
      return this.answer?.headers;
    }
    get status() {
      return this.answer?.status ?? -1;
    }
    get statusText() {
      return this.answer?.statusText ?? "";
    }
    get url() {
      return this.answer?.url ?? "";
    }
    startStreaming() {
      return Promise.resolve(host.bytes(this.answer?.base64 ?? "", Uint8Array));
    }
    cancelStreaming() {}
    arrayBuffer() {
      return this.startStreaming().then(({ buffer }) => buffer);
    }
    text() {
      return Promise.resolve(this.answer?.text);
    }
  }

  class NativeRequest extends globalThis.expo.SharedObject {
    cancel = () => {};
    constructor(private response: NativeResponse) {
      super();
    }
    start(url: string, init: Omit<Request, "url" | "body">, body: Request["body"]) {
      return new Promise<NativeResponse>((resolve, reject) => {
        this.cancel = () => reject(new Error("The request was canceled"));
        host.fetch({ ...init, url, body }, (error, answer) => {
          this.response.answer = answer;
          if (error) reject(new Error(error));
          else resolve(this.response);
        });
      });
    }
  }
  return { NativeResponse, NativeRequest };
}

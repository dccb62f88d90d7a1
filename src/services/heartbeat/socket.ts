import { createMessageQueue } from "./message-queue";
import { type BackoffOptions, createReconnectScheduler } from "./reconnect-scheduler";

export interface HeartbeatMessage {
  id: string;
  type: string;
  /** ISO 8601, UTC. */
  time: string;
  event: string;
  data?: unknown;
}

type HeartbeatState = "disconnected" | "connecting" | "connected" | "closing";
export type HeartbeatHandler = (data: unknown, message: HeartbeatMessage) => void;

export interface HeartbeatClient {
  connect(): Promise<void>;
  /** No reconnection follows until the next `connect`. */
  disconnect(): void;
  /** Kept until the socket is open. */
  send(message: HeartbeatMessage): void;
  /** Answers with the function that takes the handler away again. */
  on(event: string, handler: HeartbeatHandler): () => void;
  getState(): HeartbeatState;
  reconnect(): Promise<void>;
}

type Write = (message: string, details?: Record<string, unknown>) => void;

export interface HeartbeatOptions {
  url: string;
  getToken(): Promise<string | null | undefined>;
  logger?: Partial<Record<"debug" | "info" | "warn" | "error", Write>>;
  WebSocket?: new (url: string, protocols: string[]) => WebSocket;
  /** Sent first whenever the socket opens. */
  getInitMessage?(): HeartbeatMessage | null | undefined;
  reconnect?: Partial<BackoffOptions>;
  maxQueueSize?: number;
  /** 0 or less turns the check off. */
  selfHealingInterval?: number;
  onSend?(message: HeartbeatMessage): void;
}

const DEFAULT_MAX_QUEUE_SIZE = 1000;
const DEFAULT_SELF_HEALING_INTERVAL_MS = 30_000;
const NORMAL_CLOSURE_CODE = 1000;

const OPEN = 1;

const isMessage = (value: unknown): value is HeartbeatMessage => {
  const { id, type, event } = (value ?? {}) as Record<string, unknown>;
  return [id, type, event].every((text) => typeof text === "string");
};

/** A socket that stays open: it comes back by itself unless one side has closed it on purpose. */
export function createHeartbeatWebSocket({
  url,
  getToken,
  logger,
  WebSocket: Socket = globalThis.WebSocket,
  getInitMessage,
  reconnect: backoff,
  maxQueueSize = DEFAULT_MAX_QUEUE_SIZE,
  selfHealingInterval = DEFAULT_SELF_HEALING_INTERVAL_MS,
  onSend,
}: HeartbeatOptions): HeartbeatClient {
  const handlers = new Map<string, Set<HeartbeatHandler>>();
  const queue = createMessageQueue<HeartbeatMessage>(maxQueueSize);
  const scheduler = createReconnectScheduler(backoff);
  let socket: WebSocket | undefined;
  let state: HeartbeatState = "disconnected";
  let isStopped = false;
  let latestAttempt = 0;
  let healing: ReturnType<typeof setInterval> | undefined;

  /** Reconnects now and then: after an attempt that has failed before it had a socket, nothing else would. */
  function restartSelfHealing(): void {
    clearInterval(healing);
    if (selfHealingInterval <= 0) return;
    healing = setInterval(() => {
      if (state !== "disconnected" || isStopped) return;
      logger?.info?.("self-healing: reconnecting");
      void connect();
    }, selfHealingInterval);
  }

  function scheduleReconnect(): void {
    scheduler.schedule(() => {
      logger?.debug?.("reconnecting via backoff");
      void connect();
    });
  }

  /** From then on its events count no more. */
  function dropSocket(): void {
    if (socket) socket.onopen = socket.onclose = socket.onerror = socket.onmessage = null;
    socket = undefined;
  }

  function closeSocket(): void {
    socket?.close(NORMAL_CLOSURE_CODE);
    dropSocket();
  }

  function write(message: HeartbeatMessage): void {
    socket?.send(JSON.stringify(message));
    onSend?.(message);
  }

  async function connect(): Promise<void> {
    if (state === "connecting" || state === "connected") return;
    isStopped = false;
    state = "connecting";
    latestAttempt += 1;
    const attempt = latestAttempt;
    const isCurrent = () => attempt === latestAttempt && state === "connecting" && !isStopped;
    restartSelfHealing();

    let token: string | null | undefined;
    try {
      token = await getToken();
    } catch (error) {
      logger?.error?.("getToken failed:", { error });
      if (!isCurrent()) return;
      state = "disconnected";
      scheduleReconnect();
      return;
    }
    if (!isCurrent()) return;
    if (!token) {
      logger?.warn?.("getToken returned empty, aborting connect");
      state = "disconnected";
      return;
    }
    dropSocket();
    // A browser can't send a header with a socket, so the token travels as its subprotocol.
    socket = new Socket(url, [`Bearer_${token}`]);
    socket.onopen = handleOpen;
    socket.onclose = handleClose;
    socket.onerror = () => logger?.warn?.("connection error, will reconnect");
    socket.onmessage = handleMessage;
  }

  function handleOpen(): void {
    state = "connected";
    scheduler.reset();
    logger?.info?.("connected");
    const first = getInitMessage?.();
    if (first) write(first);
    const waiting = queue.drain();
    for (const message of waiting) write(message);
    if (waiting.length > 0) logger?.debug?.(`flushed ${waiting.length} queued messages`);
    restartSelfHealing();
  }

  function handleClose({ code, reason }: Pick<CloseEvent, "code" | "reason">): void {
    dropSocket();
    state = "disconnected";
    if (code === NORMAL_CLOSURE_CODE) {
      logger?.info?.("closed normally");
      scheduler.reset();
      clearInterval(healing);
      return;
    }
    logger?.warn?.(`closed abnormally (code=${code}, reason=${reason})`);
    if (!isStopped) scheduleReconnect();
  }

  function handleMessage({ data }: Pick<MessageEvent, "data">): void {
    let message: unknown;
    try {
      message = JSON.parse(data);
    } catch (error) {
      logger?.error?.("failed to parse message:", { error });
      return;
    }
    if (isMessage(message)) deliver(message);
    else logger?.warn?.("invalid message format:", { received: message });
  }

  function deliver(message: HeartbeatMessage): void {
    const { event, data } = message;
    const listening = handlers.get(event);
    if (!listening) {
      logger?.debug?.(`no handlers for event: ${event}`);
      return;
    }
    for (const handler of [...listening]) {
      try {
        handler(data, message);
      } catch (error) {
        logger?.error?.(`handler error for ${event}:`, { error });
      }
    }
  }

  return {
    connect,
    disconnect() {
      if (state === "disconnected" && isStopped) return;
      isStopped = true;
      scheduler.cancel();
      clearInterval(healing);
      queue.clear();
      if (socket) state = "closing";
      closeSocket();
      state = "disconnected";
      logger?.info?.("disconnected");
    },
    send(message) {
      if (socket?.readyState === OPEN) write(message);
      else queue.enqueue(message);
    },
    on(event, handler) {
      const listening = handlers.get(event) ?? new Set();
      handlers.set(event, listening.add(handler));
      return () => {
        listening.delete(handler);
        if (listening.size === 0 && handlers.get(event) === listening) handlers.delete(event);
      };
    },
    getState: () => state,
    reconnect() {
      scheduler.cancel();
      scheduler.reset();
      clearInterval(healing);
      closeSocket();
      state = "disconnected";
      isStopped = false;
      return connect();
    },
  };
}

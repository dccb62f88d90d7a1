import { getDeviceHeaders } from "#/src/api/app-client";
import { getJwt } from "#/src/api/jwt-cache";
import { envConfig } from "#/src/foundation/environment";
import { getLogger } from "#/src/foundation/logger";
import { disconnectAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import { randomUUID } from "#/src/platform/random-uuid";
import { createHeartbeatWebSocket, type HeartbeatMessage } from "./socket";

/** What the server tells the user's phones. */
export const INCOMING_EVENT = {
  USER_PROFILE_UPDATE: "user.profile_update",
  SETTINGS_UPDATE: "user.settings_update",
  ADDRESS_UPDATE: "user.address_update",
  INCOMING_CALL: "user.incoming_call",
  INCOMING_CALL_UPDATE: "user.incoming_call_update",
  ERROR: "error",
} as const;

const OUTGOING_EVENT = { CLIENT_INIT: "client.init" } as const;

function createInitMessage(): HeartbeatMessage {
  const headers = getDeviceHeaders();
  return {
    id: randomUUID(),
    type: "event",
    time: new Date().toISOString(),
    event: OUTGOING_EVENT.CLIENT_INIT,
    data: {
      device_id: headers["X-Quendo-Device-Uid"],
      build_version: headers["X-Quendo-Build-Version"],
      build_number: headers["X-Quendo-Build-Number"],
      os: headers["X-Quendo-Os-Name"],
      os_version: headers["X-Quendo-Os-Version"],
    },
  };
}

export const heartbeat = createHeartbeatWebSocket({
  url: envConfig.heartbeat.wsURL,
  getToken: getJwt,
  logger: getLogger("ws"),
  getInitMessage: createInitMessage,
});

disconnectAtSignOut(heartbeat.disconnect);

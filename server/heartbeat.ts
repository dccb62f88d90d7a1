import { randomUUID } from "node:crypto";
import type { WebSocket } from "ws";

export type HeartbeatEvent =
  | "user.profile_update"
  | "user.settings_update"
  | "user.address_update"
  | "user.incoming_call"
  | "user.incoming_call_update"
  | "user.support_new_reply"
  | "error";

interface Member {
  profileId: string;
  /** Told by the app's first message. */
  deviceUid?: string;
}

/** The open heartbeat sockets, and what the service tells their users. */
export class Heartbeat {
  private readonly members = new Map<WebSocket, Member>();

  join(profileId: string, socket: WebSocket): void {
    const member: Member = { profileId };
    this.members.set(socket, member);
    socket.on("close", () => this.members.delete(socket));
    socket.on("message", (data) => {
      try {
        const message = JSON.parse(String(data)) as { event?: string; data?: { device_id?: string } };
        if (message.event === "client.init") member.deviceUid = message.data?.device_id;
      } catch {
        this.tell(socket, "error", { reason: "The message is not JSON" });
      }
    });
  }

  /** Leaves out the device that made a change: it knows, and a refetch could undo its next change on the screen. */
  send(profileId: string, event: HeartbeatEvent, data: unknown = {}, exceptDevice?: string): void {
    for (const [socket, member] of this.members) {
      if (member.profileId !== profileId) continue;
      if (exceptDevice === undefined || member.deviceUid !== exceptDevice) this.tell(socket, event, data);
    }
  }

  /** Any code but 1000 makes the app connect again. */
  close(profileId: string, code: number): void {
    for (const [socket, member] of this.members) if (member.profileId === profileId) socket.close(code);
  }

  private tell(socket: WebSocket, event: HeartbeatEvent, data: unknown): void {
    socket.send(
      JSON.stringify({ id: randomUUID(), type: "event", time: new Date().toISOString(), event, data }),
    );
  }
}

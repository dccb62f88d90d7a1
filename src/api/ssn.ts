/** Readers only ask whether the number is given, so its digits needn't stay on the device. */
export const SSN_MASK = "****";

/** To be applied as soon as a response is read, before the record is cached or stored. */
export const maskSsn = <T>(record: T): T =>
  typeof record === "object" && record !== null && "ssn" in record && String(record.ssn ?? "").trim()
    ? { ...record, ssn: SSN_MASK }
    : record;

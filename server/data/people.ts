/** Users who sign in by phone get an e-mail address here, which is nobody's. */
export const PHONE_LOGIN_DOMAIN = "phone.mavu.invalid";

/** Who a fresh service knows: one user with a past, and one number that nobody has registered yet. */
export const SEED = {
  user: {
    id: "7a3f6c1e-0d5b-4e0c-9a52-6f2f3a9d1b01",
    phoneNumber: "+12125550123",
    quendoNumber: "+12125550150",
    name: "Robin Ellis",
    email: "robin.ellis@mail.example",
  },
  newPhoneNumber: "+13125550142",
  code: "4242",
} as const;

export { WhatToExpectScreen as default } from "#/src/features/account/delete-account/what-to-expect-screen";

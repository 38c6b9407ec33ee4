namespace Client.Data;

static class AccountLoginModel
{
    /// The account's role id as the server told it; "" before it did.
    public static string ParseAccountRid() => "";
}

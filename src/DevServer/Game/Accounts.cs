using System.Security.Cryptography;
using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// Signing in with an e-mail address. The first sign-in sets the address's password, and later ones must repeat it, on any device. A
/// player's table "accounts" has a salt and a hash for each address; clients send a digest of the password, and even that isn't kept.
/// </summary>
sealed class Accounts(Players players)
{
    const int NoAddress = 131, WrongPassword = 132;

    const int SaltBytes = 16, HashBytes = 32, Rounds = 50_000;

    public void AddTo(Commands commands) => commands.Add("login", SignIn);

    Answer SignIn(Player player, Node param)
    {
        var email = param.Text("email").ToLowerInvariant();
        var digest = param.Text("passwd");
        if (!email.Contains('@') || digest == "")
            return Answer.Error(NoAddress, "\"email\" must be an address, and \"passwd\" the digest of a password");
        var known = players.All.Select(other => other.Own("accounts")?[email])
            .FirstOrDefault(found => found is { } account && account.IsTable());
        if (known != null
            && !CryptographicOperations.FixedTimeEquals(Hash(digest, known.Text("salt")), Convert.FromBase64String(known.Text("hash"))))
            return Answer.Error(WrongPassword, "the address has another password");

        if (known == null)
        {
            var salt = Convert.ToBase64String(RandomNumberGenerator.GetBytes(SaltBytes));
            player["accounts"][email] =
                new Dictionary<string, Node> { ["salt"] = salt, ["hash"] = Convert.ToBase64String(Hash(digest, salt)) };
        }
        return Answer.Tables("account_login");
    }

    static byte[] Hash(string digest, string salt) =>
        Rfc2898DeriveBytes.Pbkdf2(digest, Convert.FromBase64String(salt), Rounds, HashAlgorithmName.SHA256, HashBytes);
}

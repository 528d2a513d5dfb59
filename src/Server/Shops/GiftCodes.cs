/*
 * Answers a signed form that asks for a gift code's reward. Redeem checks the form, the account,
 * the code and earlier use in that order, and each failed check returns its own number and text
 * before anything has changed. Only then does it record the use and grant the reward, both in the
 * same turn.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using SQLite;

namespace Server;

/// <summary>
/// A row means that this player has had this code; Redeem looks for it before it grants anything.
/// </summary>
[Table("redeemed_codes")]
internal sealed class RedeemedCode : PlayerRow
{
    public int CodeId { get; set; }
}

/// <summary>What the gift-code service says. The client shows the message of a refusal as it stands.</summary>
internal sealed record GiftCodeAnswer(int Code, string Message = "");

/// <summary>Redeems the codes that come in on the web port, each once for a player.</summary>
internal static class GiftCodes
{
    /// <summary>
    /// In seconds, as Turn.Now is, and applied both ways: at 10000, timestamps from 9400 to 10600
    /// pass.
    /// </summary>
    private const long LongestDelay = 600;
    private const int UnverifiedText = 3400041, UnknownText = 3400042, RedeemedText = 3400043;

    public static GiftCodeAnswer Redeem(Turn turn, Dictionary<string, string> form)
    {
        // A bad signature, an unreadable id and an unknown account all get the same answer.
        if (!IsGenuine(turn, form) || !ulong.TryParse(form.GetValueOrDefault("tessivid"), CultureInfo.InvariantCulture, out var user)
            || turn.Db.Find<Account>((long)user) is not { } account)
            return new GiftCodeAnswer(1, turn.World.Text(UnverifiedText));

        var typed = form.GetValueOrDefault("code", "").Trim();
        // Case and outer spaces don't matter. If two rows differ only in case, the first one wins.
        if (turn.Tables.All<GiftCodeDefine>().FirstOrDefault(each => each.code.Equals(typed, StringComparison.OrdinalIgnoreCase))
            is not { } row)
            return new GiftCodeAnswer(2, turn.World.Text(UnknownText));

        var player = turn.PlayerOf(account.PlayerId);
        if (turn.RowsOf<RedeemedCode>(player).Exists(redeemed => redeemed.CodeId == row.id))
            return new GiftCodeAnswer(3, turn.World.Text(RedeemedText));

        turn.Save(new RedeemedCode { PlayerId = player.Id, CodeId = row.id });
        turn.Grant(player, turn.Draw(row.reward));
        return new GiftCodeAnswer(0);
    }

    /// <summary>
    /// The comparison takes no less time when the first bytes already differ, so its duration
    /// doesn't tell how much of a signature was right. A missing or unreadable timestamp fails too.
    /// </summary>
    private static bool IsGenuine(Turn turn, Dictionary<string, string> form) =>
        turn.World.Options.GiftCodeKey is { Length: > 0 } key
        && CryptographicOperations.FixedTimeEquals(
            Encoding.UTF8.GetBytes(GiftCodeForm.Signature(form, key)),
            Encoding.UTF8.GetBytes(form.GetValueOrDefault(GiftCodeForm.SignField, "")))
        && form.GetValueOrDefault("cmd") == GiftCodeForm.Command
        && long.TryParse(form.GetValueOrDefault("timestamp"), CultureInfo.InvariantCulture, out var time)
        && time >= turn.Now - LongestDelay && time <= turn.Now + LongestDelay;
}

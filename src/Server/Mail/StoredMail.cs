using SQLite;

namespace Server;

[Table("mails")]
internal sealed class StoredMail : PlayerRow
{
    /// <summary>The mail as the wire describes it, without what its owner does to it.</summary>
    public byte[] Info { get; set; } = [];

    public MailType Type { get; set; }

    /// <summary>Bits of <see cref="MailReadStatus"/>.</summary>
    public uint ReadFlags { get; set; }

    public uint SaveFlag { get; set; }

    /// <summary>Changes with the flags; a client fetches the mail again when it differs from its own.</summary>
    public long OperateTime { get; set; }

    public bool HasGoodsToClaim { get; set; }

    /// <summary>The <see cref="Decree"/> of which this is a member's copy; 0 for none.</summary>
    public long DecreeId { get; set; }

    public bool IsSaved => SaveFlag == (uint)MailSaveFlag.KMailSaveCollect;

    /// <summary>Null for an id that names no mail of this player.</summary>
    public static StoredMail? Of(Turn turn, Player player, ulong id) =>
        turn.Db.Find<StoredMail>((long)id) is { } mail && mail.PlayerId == player.Id ? mail : null;

    public MailInfo Read()
    {
        var info = MailInfo.Parser.ParseFrom(Info);
        (info.Id, info.ReadFlag, info.SaveFlag, info.OperateTime) = ((ulong)Id, ReadFlags, SaveFlag, (ulong)OperateTime);
        info.Ress?.IsGet = !HasGoodsToClaim;
        return info;
    }
}

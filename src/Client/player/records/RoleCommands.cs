// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Takes a pushed role record to the player's state.</summary>
public sealed class RoleCMD : GameCmd
{
    public override void Execute(Notification notification)
    {
        if (notification.Body is Role_RoleInfo.request { roleInfo: { } record } push)
            FindProxy<PlayerProxy>()?.UpdateRoleInfo(record, push.lstAttrEnum);
    }
}

/// <summary>Tells of a rune that has been collected, and shows it on the main screen.</summary>
public sealed class RoleNotify : GameCmd
{
    public override void Execute(Notification notification)
    {
        if (notification.Body is not Role_RoleNotify.request notice)
            return;

        if (notification.Name == CmdConstant.CollectRuneFinish)
            FindMediator<MainInterfaceMediator>()?.OnRuneCollected(notice);
        else if (notice.notifyOperate == 1)
            Notify(CmdConstant.CollectRuneFinish, notice);
    }
}

/// <summary>Tells what the record schema answers to the use of an item, and shows where a summoned monster appears.</summary>
public sealed class PlayerCmd : GameCmd
{
    private const int UsedText = 128012;

    private Timer? m_summonTimer;

    public override void Execute(Notification notification)
    {
        if (notification.Name != Item_ItemUse.TagName)
            return;

        if (notification is { Type: "RESPONSE_ERROR", Body: ErrorMessage error })
            ErrorCodeHelper.ShowErrorCodeTip(error);
        else if (notification.Body is Item_ItemUse.response used && Data.Find<ItemDefine>((int)used.itemId) is { } item)
            Tip.CreateTip(Text(UsedText, LanguageUtils.getTextFormat(item.name), ClientUtils.FormatComma(used.itemNum))).Show();
    }

    /// <summary>Waits, frame by frame, until the object is drawn.</summary>
    public void CreateSummonEffectTimer(long objectId)
    {
        CancleSummonEffectTimer();
        m_summonTimer = Timer.Start(0, Try, looped: true);

        void Try()
        {
            if (createSummonEffect(objectId))
                CancleSummonEffectTimer();
        }
    }

    public void CancleSummonEffectTimer() => m_summonTimer?.Cancel();

    public bool createSummonEffect(long objectId)
    {
        if (Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(objectId)?.gameobject.OrNull() is not { } monster)
            return false;

        CoreUtils.assetService.Instantiate("operation_2023", effect =>
        {
            if (monster.IsMissing())
            {
                CoreUtils.assetService.Destroy(effect);
                return;
            }

            effect.SetParent(monster);
            (effect.LocalPosition, effect.LocalScale) = (Vector3.Zero, Vector3.One);
        });
        return true;
    }
}

/// <summary>A line of the mail about an alliance's ranking.</summary>
public sealed record PlayerGuildRank(string name, uint rank, ulong value);

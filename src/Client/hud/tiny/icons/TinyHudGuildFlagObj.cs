namespace Client;

/// <summary>The icon of a flag, in its alliance's colour. One of the player's alliance shows when it burns.</summary>
public sealed class TinyHudGuildFlagObj : TinyHudIcon
{
    private readonly IconEffect m_fire = new();
    private int? m_colorSign;

    public override void DisposeView()
    {
        m_fire.Destroy();
        m_colorSign = null;
        base.DisposeView();
    }

    protected override void OnRefreshView(LodPopDataContent data)
    {
        var sign = data.landObjData is GuildFlagLandObjData { guildFlagSigns: [_, var cloth, ..] } ? cloth : 0;
        if (sign != m_colorSign)
            obj?.Get<ChangeColorHelper>()?.SetColor(AllianceSigns.GetSignByID(sign) == null ? RS.white : AllianceSigns.ColorOf(sign));
        m_colorSign = sign;
        m_fire.Show(obj, RS.GuildBuildingFire, TinyHudHelper.Check_Fire(data));
    }
}

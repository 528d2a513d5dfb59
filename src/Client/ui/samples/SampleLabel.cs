namespace Client;

/// <summary>Pins a label to an object of the sample map for as long as the camera is outside the town.</summary>
public sealed class SampleLabel : Component
{
    public TerrainUIItem.TerrainUIType kind;
    public string words = "";

    /// <summary>Towards the enemy, for a label in a fight.</summary>
    public Vector3 fight;

    private TerrainUIItem m_label = null!;

    protected override void OnStart()
    {
        var layer = CoreUtils.uiManager.GetUILayer(UILayer.HUDLayer).Object;
        m_label = Assets.Instantiate("UI_Sample_Label", layer).Get<TerrainUIItem>()!;
        m_label.Object.GetInChildren<LanguageText>()!.text = words;
        m_label.SetUIType(kind);
        m_label.IsTroop = fight != Vector3.Zero;
        m_label.SetUIStatus(m_label.IsTroop, smoothRate: 0);
        m_label.SetUIFadeShow(TerrainUIItem.FadeType.DirectOut);
    }

    protected override void OnLateUpdate()
    {
        m_label.SetUIFadeShow(Common.GetLodDistance() > HUDUI.CityDxf
            ? TerrainUIItem.FadeType.AllFadeIn : TerrainUIItem.FadeType.AllFadeOut);
        if (m_label.InBattle)
            m_label.SetBattlePos(fight, Object.Position);
        else
            m_label.SetPosition(Object.Position.X, 0, Object.Position.Z);
    }

    protected override void OnDestroy() => m_label.OrNull()?.Object.Destroy();
}

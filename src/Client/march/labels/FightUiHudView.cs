namespace Client;

/// <summary>The panel that follows whatever fights on the map: its heads, its soldiers and its rage.</summary>
public abstract class FightUiHudView
{
    protected const float NearestZoom = 500, FarthestZoom = 3000;

    public HUDUI? HuduiView { get; protected set; }

    public long TroopId { get; protected set; }

    /// <summary>False once it is closed, also by the loss of its object.</summary>
    public bool IsFighting => HuduiView is { bDispose: false };

    /// <summary>Null until the panel has arrived.</summary>
    private protected FightHeads? Heads { get; set; }

    public void Close() => HuduiView?.Close();

    public virtual void FadeOut() => Close();

    /// <summary>What comes before the panel, or while the zoom hides it, is not shown.</summary>
    public void SetBattleUIData(BattleUIData data)
    {
        if (HuduiView is { bDispose: false, IsActive: true })
            ShowHeadStatus(data.type);
    }

    protected virtual void ShowHeadStatus(BattleUIType type) => Heads?.Show(type);

    protected void OnOutOfRange(bool isOut, HUDUI hud)
    {
        if (isOut)
            Heads?.Rest();
    }
}

using static Client.CommandSource;

namespace Client;

/// <summary>Which of the player's marches are selected, alone or as a group, with their rings and their panels.</summary>
internal sealed class MarchSelection(CommandSource source, OrderLines lines)
{
    private readonly List<long> m_group = [];
    private long m_oldSelectArmObjectId;

    /// <summary>The march that has a ring because it is selected by itself.</summary>
    private long m_ringedId;

    public MarchRings Rings { get; } = new();

    public IReadOnlyList<long> Group => m_group;

    /// <summary>The group was chosen on the map or in the strip, and not in the pop-up of a target.</summary>
    public bool IsDoubleClick { get; private set; }

    private static TroopProxy Marches => Proxy<TroopProxy>();

    public static void ShowHud(long id, bool hasButtons = true) =>
        Notify(CmdConstant.MapCreateTroopSelectHud, id, hasButtons ? null : "hideCMDBtns");

    public bool CheckIsInMultSelectTroops(long id) => m_group.Contains(id);

    /// <summary>A finger has come down on a march, anybody's.</summary>
    public void Press(ArmyLandObjData army)
    {
        if (army.objectId != source.MarchId && !CheckIsInMultSelectTroops(army.objectId))
            Drop();

        source.MarchId = army.objectId;
        if (army.isPlayerHave)
            SelectTroopByArmId(army, isDrag: true);
        else
            Marches.ClearMultiSelectTroopList();
    }

    public void SelectTroopByArmId(LandObjDataBase march, bool isDrag)
    {
        var id = march.objectId;
        var (isNew, isInGroup) = (id != m_oldSelectArmObjectId, CheckIsInMultSelectTroops(id));
        (source.Kind, source.MarchId, source.BuildingId, Marches.CurSelectTroopId) = (Kinds.March, id, 0, id);
        Marches.IsSelectionOrdered = false;
        if (Data.Find<HeroDefine>(TroopDataHelp.GetMainHeroId(march)) is { } hero)
            AudioManager.Instance.PlaySound(hero.voiceSelect);

        if (isDrag)
            source.Hold();

        // A group outlives its selection while a question about its order is open, and must not follow the next one.
        Marches.ClearMultiSelectTroopList();
        if (isInGroup)
            m_group.ForEach(Marches.AddMultiSelectTroopId);

        if (isNew && !isInGroup)
        {
            HideHud(m_oldSelectArmObjectId);
            RemoveRing();
        }

        m_oldSelectArmObjectId = id;
        if (Marches.IsArmyPopUITargetMarch || march.objectType == RssType.Scouts)
            return;

        if (m_ringedId == 0)
            m_ringedId = id;

        Rings.Add(id);
        if (isNew && march.objectType == RssType.Troop)
            ShowHud(id, hasButtons: false);
    }

    public void SelectTroopByTouchParam(ArmyLandObjData army, TouchTroopSelectParam request)
    {
        if (!request.isMultSelect)
        {
            SelectTroopByArmId(army, isDrag: false);
            ShowHud(army.objectId);
        }
        else if (request.isMultLast)
        {
            foreach (var id in m_group.ToArray())
            {
                Rings.Add(id);
                ShowHud(id);
                Notify(CmdConstant.MapCloseTroopHudScale, id);
            }
        }
    }

    public void AddToGroup(long id)
    {
        if (!m_group.Contains(id))
            m_group.Add(id);

        Marches.AddMultiSelectTroopId(id);
        Marches.IsSelectionOrdered = false;
        source.Kind = Kinds.March;
        IsDoubleClick |= !Marches.IsArmyPopUITargetMarch;
    }

    /// <summary>A march has left the map. The last one of a group counts as selected by itself.</summary>
    public void Forget(long id)
    {
        if (m_group.Remove(id))
            IsDoubleClick &= m_group.Count > 1;
    }

    /// <summary>The main screen answers with the marches that are in view.</summary>
    public void DoubleClickFormation(long id)
    {
        if (!CheckIsInMultSelectTroops(id))
            Notify(CmdConstant.OnSelectMultTroop);

        IsDoubleClick = true;
    }

    public void RemoveDoubleClickTroop()
    {
        if (!IsDoubleClick)
            return;

        DropKind();
        Marches.ClearMultiSelectTroopList();
        RemoveMultMoveLine(isCleanData: false);
    }

    /// <param name="isCleanData">Without it the group stays as long as a march is selected, and only its lines go.</param>
    public void RemoveMultMoveLine(bool isCleanData)
    {
        lines.RemoveGroupLines();
        if (source.Kind == Kinds.March && !isCleanData)
            return;

        foreach (var id in m_group.ToArray())
        {
            HideHud(id);
            Rings.Remove(id);
        }

        // Without war fever an order may be waiting for the player's consent, and still needs its marches.
        if (Proxy<CityBuffProxy>().HasType1Buff())
            Marches.ClearMultiSelectTroopList();

        m_group.Clear();
        IsDoubleClick = false;
        Notify(CmdConstant.OnUnSelectMultTroop);
        Notify(CmdConstant.MapRemoveTroopSelectHud, 0);
    }

    /// <summary>No march is selected any more.</summary>
    public void Drop()
    {
        DropKind();
        if (source.MarchId != 0)
            HideHud(source.MarchId);

        source.MarchId = 0;
        OnRemoveTroopSelectEffect();
        RemoveMultMoveLine(isCleanData: false);
    }

    public void OnRemoveTroopSelectEffect()
    {
        if (m_ringedId == 0 || source.Kind == Kinds.March)
            return;

        RemoveRing();
        Notify(CmdConstant.OnCloseSelectMainTroop);
    }

    private static void HideHud(long id)
    {
        Notify(CmdConstant.MapRemoveTroopSelectHud, id);
        Notify(CmdConstant.MapOpenTroopHudScale, id);
    }

    private void DropKind()
    {
        if (source.Kind == Kinds.March)
            source.Kind = Kinds.None;
    }

    private void RemoveRing()
    {
        if (!CheckIsInMultSelectTroops(m_ringedId))
            Rings.Remove(m_ringedId);

        m_ringedId = 0;
    }
}

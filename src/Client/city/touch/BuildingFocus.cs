using Protomsg;

namespace Client;

/// <summary>
/// What the player is doing with a building of his city. Touch, selection, hand and placement all ask it, and lead from one step to the next.
/// </summary>
internal sealed class BuildingFocus
{
    /// <summary>What the record of the lifted building said when it left its cells; null while none has.</summary>
    private ((int x, int y) Cell, int Level, BuildingStatus Status)? m_liftedFrom;

    private bool m_isBlocked;

    /// <summary>
    /// A lifted building has left its cells, which are free until it comes down. A new one is placed from the build menu until it is confirmed,
    /// and then asked for until the server's word; the player may turn away from it meanwhile.
    /// </summary>
    public enum Step
    {
        Nothing,
        Selected,
        Lifted,
        Placing,
        AskedFor,
    }

    /// <summary>A refusal brings the record of a new building back to level 0, and the player is placing it again.</summary>
    public Step Now => New switch
    {
        { level: 0, IsConfirmed: false } => Step.Placing,
        not null => Step.AskedFor,
        _ => m_liftedFrom != null ? Step.Lifted : Selected != null ? Step.Selected : Step.Nothing,
    };

    public CityBuildingInfo? Selected { get; private set; }

    public SceneObject? Model => Selected?.sceneObject;

    public CityBuildingLogic? Look => Model?.Get<CityBuildingLogic>();

    /// <summary>The building that is being placed, until the server has accepted it.</summary>
    public CityBuildingInfo? New { get; private set; }

    /// <summary>The building in hand stands where it cannot stay.</summary>
    public bool IsBlocked
    {
        get => m_isBlocked;
        set
        {
            if (m_isBlocked != value)
                Notify(CmdConstant.CreateTempBuildEnable, m_isBlocked = value);
        }
    }

    /// <summary>A line of roads can also be turned over taken cells without being lifted.</summary>
    public bool IsInHand => Now >= Step.Lifted || IsBlocked;

    /// <summary>The record of the lifted building has changed. The server's word on the move before is no change.</summary>
    public bool IsOutdated => m_liftedFrom is { } from && from != StateOf(Selected!);

    public bool IsLifted(CityBuildingInfo building) => m_liftedFrom != null && building == Selected;

    public void Select(CityBuildingInfo building) => Selected = building;

    public void Deselect()
    {
        (Selected, m_liftedFrom) = (null, null);
        IsBlocked = false;
    }

    public void Lift()
    {
        if (Now == Step.Selected)
            m_liftedFrom = StateOf(Selected!);
    }

    public void PutDown() => m_liftedFrom = null;

    public void Place(CityBuildingInfo building) => New = building;

    public void AskFor((int x, int y) cell)
    {
        New!.level = 1;
        New.SetPos(cell.x, cell.y);
    }

    public void EndPlacing() => New = null;

    private static ((int x, int y) Cell, int Level, BuildingStatus Status) StateOf(CityBuildingInfo building) =>
        (building.pos, building.level, building.buildingStatus);
}

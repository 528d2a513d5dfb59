using static Client.CityShortcuts;

namespace Client;

/// <summary>What a touch on the scene means: a tap on a building or a city, the drag of a building, or a pan.</summary>
internal sealed class CityTouch(BuildingFocus focus, BuildingHand hand, BuildingSelection selection, NewBuildingPlacement placement)
{
    /// <summary>In pixels. A pan that is longer drops the selection.</summary>
    private const float PanDistance = 20;

    /// <summary>The model on which the touch began.</summary>
    private string m_curSelectParent = "";

    private Vector2 m_startTouchPos;
    private bool m_isMoveOp, m_isPvpTouchCity;

    /// <summary>The ground inside a wall belongs to the wall's model.</summary>
    private bool BeganOnWall => m_curSelectParent.Contains(nameof(EnumCityBuildingType.CityWall));

    public static bool IsOnOwnCity(string parentName, string colliderName) =>
        parentName.Length > 0 && colliderName.Length > 0 && CityRoot?.Find(parentName) != null;

    public void OnOtherCity(bool isTouched) => m_isPvpTouchCity = isTouched;

    public void Begin(Touche3DData touch)
    {
        (m_curSelectParent, m_startTouchPos) = (touch.parentName, new Vector2(touch.x, touch.y));

        // While a march is chosen for a target, a tap calls that off, and is none on a city.
        m_isMoveOp = Proxy<TroopProxy>().IsArmyPopUITargetMarch;
        var touched = BuildingSelection.BuildingNamed(touch.parentName, touch.colliderName);

        // A line of roads is held by any of them.
        if (touched != null && focus.Model is { } model && Roads.MultiSelectedContain(touched.buildingIndex))
            (touched, m_curSelectParent) = (focus.Selected, model.Name);

        if (touched != null && touched == focus.Selected)
            hand.Grab(touch.x, touch.y);
        else if (focus.IsBlocked && focus.New == null && touched != null)
            placement.LetGo();
        else if (focus.IsBlocked && focus.New != null && BeganOnWall)
            hand.FetchFromOutside(touch.x, touch.y);
    }

    public void Move(int x, int y)
    {
        m_isMoveOp = true;
        hand.Drag(x, y);
    }

    public void End(Touche3DData touch)
    {
        hand.Release();
        if (View.IsMenuOrinfo())
            EndInCity(touch.colliderName, Vector2.Distance(m_startTouchPos, new Vector2(touch.x, touch.y)));
        else if (View.GetViewLevel() <= MapViewLevel.Tactical && !m_isMoveOp)
            TapCityOnMap(touch);
    }

    /// <summary>A touch that is let go over a window is not reported, but the building in hand must still come down.</summary>
    public void EndLost()
    {
        var (x, y) = ((int)Input.PointerPosition.X, (int)Input.PointerPosition.Y);
        hand.SetMoving(false);
        End(new Touche3DData(x, y, "", selection.Part));
    }

    private void EndInCity(string colliderName, float distance)
    {
        if (distance > PanDistance && BeganOnWall)
        {
            if (!focus.IsBlocked && focus.Selected != null)
                selection.ShowMenu(true, selection.Part);
        }
        else if (focus.IsBlocked)
        {
            AudioManager.Instance.PlaySound(AudioEvent.UIBuildingForbidden);
            if (BeganOnWall && focus.New == null)
                placement.LetGo();
        }
        else if (focus.New == null)
        {
            var isOnSelected = m_curSelectParent == focus.Model?.Name;
            if (focus.Selected != null && !isOnSelected && distance > PanDistance && !Roads.IsMultiSelected())
                placement.LetGo();
            else
                DropOrTap(colliderName);
        }
    }

    private void DropOrTap(string colliderName)
    {
        var wasLine = Roads.IsMultiSelected();
        if (hand.PutDown() && !Roads.IsMultiSelected())
        {
            selection.ShowMenu(focus.Selected!, colliderName);
            BuildingSelection.MakeRoomForMenu(focus.Selected!, focus.Model!.Position);
        }

        if (wasLine)
            selection.Reset();
        if ((!m_isMoveOp || wasLine) && selection.Select(m_curSelectParent, colliderName, isTouch: !m_isMoveOp))
            selection.ShowMenu(focus.Selected != null, colliderName, isClickNeedFix: true);
    }

    private void TapCityOnMap(Touche3DData touch)
    {
        if (MapIdentity.Of(touch) is CastleLandObjData castle
            && touch.parentName == OtherCities.NameOf(EnumCityBuildingType.TownCenter, castle.playerRid))
        {
            if (!View.IsLodVisable(castle))
                return;

            if (!m_isPvpTouchCity)
                UI.s_pop_WorldObjectPlayer.Show(castle);
            m_isPvpTouchCity = false;
        }
        else if (IsOnOwnCity(m_curSelectParent, touch.colliderName) && !City.LockMoveEvent
            && City.GetCastleDataByRid(Player.Rid) is { } own)
        {
            UI.s_pop_WorldObjectPlayer.Show(own);
            Notify(CmdConstant.MapUnSelectCity);
        }
    }
}

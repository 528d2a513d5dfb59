using static Client.CityGlobalMediator;

namespace Client;

/// <summary>What a touch on the scene means: a tap on a building or a city, the drag of a building, or a pan.</summary>
internal sealed class CityTouch(CityGlobalMediator scene)
{
    /// <summary>In pixels. A pan that is longer drops the selection.</summary>
    private const float PanDistance = 20;

    /// <summary>The model on which the touch began.</summary>
    private string m_curSelectParent = "";

    private Vector2 m_startTouchPos;
    private bool m_isMoveOp, m_isPvpTouchCity;

    private BuildingSelection Selected => scene.Selection;

    private BuildingHand Hand => scene.Hand;

    /// <summary>The ground inside a wall belongs to the wall's model.</summary>
    private bool BeganOnWall => m_curSelectParent.Contains(nameof(EnumCityBuildingType.CityWall));

    public void OnOtherCity(bool isTouched) => m_isPvpTouchCity = isTouched;

    public void Begin(Touche3DData touch)
    {
        (m_curSelectParent, m_startTouchPos) = (touch.parentName, new Vector2(touch.x, touch.y));

        // While a march is chosen for a target, a tap calls that off, and is none on a city.
        m_isMoveOp = Proxy<TroopProxy>().IsArmyPopUITargetMarch;
        var touched = BuildingSelection.BuildingNamed(touch.parentName, touch.colliderName);

        // A line of roads is held by any of them.
        if (touched != null && Selected.Model is { } model && Roads.MultiSelectedContain(touched.buildingIndex))
            (touched, m_curSelectParent) = (Selected.Building, model.Name);

        var isPlacing = scene.tempBuildingInfoEntity != null;
        if (touched != null && touched == Selected.Building)
            Hand.Grab(touch.x, touch.y);
        else if (Hand.IsGridUsed && !isPlacing && touched != null)
            scene.ResetBuildMovePos(false);
        else if (Hand.IsGridUsed && isPlacing && BeganOnWall)
            Hand.FetchFromOutside(touch.x, touch.y);
    }

    public void Move(int x, int y)
    {
        m_isMoveOp = true;
        Hand.Drag(x, y);
    }

    public void End(Touche3DData touch)
    {
        Hand.ReleaseCamera();
        if (View.IsMenuOrinfo())
            EndInCity(touch.colliderName, Vector2.Distance(m_startTouchPos, new Vector2(touch.x, touch.y)));
        else if (View.GetViewLevel() <= MapViewLevel.Tactical && !m_isMoveOp)
            TapCityOnMap(touch);
    }

    /// <summary>A touch that is let go over a window is not reported, but the building in hand must still come down.</summary>
    public void EndLost()
    {
        var (x, y) = ((int)Input.PointerPosition.X, (int)Input.PointerPosition.Y);
        Hand.EndDrag();
        End(new Touche3DData(x, y, "", Selected.Part));
    }

    private void EndInCity(string colliderName, float distance)
    {
        var isPlacing = scene.tempBuildingInfoEntity != null;
        if (distance > PanDistance && BeganOnWall)
        {
            if (!Hand.IsGridUsed && Selected.Building != null)
                scene.ShowBuildMenu(true, Selected.Part);
        }
        else if (Hand.IsGridUsed)
        {
            AudioManager.Instance.PlaySound(AudioEvent.UIBuildingForbidden);
            if (BeganOnWall && !isPlacing)
                scene.ResetBuildMovePos(false);
        }
        else if (!isPlacing)
        {
            var isOnSelected = m_curSelectParent == Selected.Model?.Name;
            if (Selected.Building != null && !isOnSelected && distance > PanDistance && !Roads.IsMultiSelected())
                scene.ResetBuildMovePos(false);
            else
                DropOrTap(colliderName);
        }
    }

    private void DropOrTap(string colliderName)
    {
        if (!m_isMoveOp && scene.Placement.IsJustConfirmed)
            return;

        var wasLine = Roads.IsMultiSelected();
        Hand.PutDown(colliderName);
        if (wasLine)
            scene.ResetSelectBuild();
        if ((!m_isMoveOp || wasLine) && scene.SelectBuild(m_curSelectParent, colliderName, isTouch: !m_isMoveOp))
            scene.ShowBuildMenu(Selected.Building != null, colliderName, isClickNeedFix: true);
    }

    private void TapCityOnMap(Touche3DData touch)
    {
        if (m_curSelectParent.Split('_') is [nameof(EnumCityBuildingType.TownCenter), "other", var owner])
        {
            if (!long.TryParse(owner, out var rid) || City.GetCastleDataByRid(rid) is not { } castle || !View.IsLodVisable(castle))
                return;

            if (!m_isPvpTouchCity)
                UI.s_pop_WorldObjectPlayer.Show(castle);
            m_isPvpTouchCity = false;
        }
        else if (scene.IsClickCity(m_curSelectParent, touch.colliderName) && !City.LockMoveEvent
            && City.GetCastleDataByRid(Player.Rid) is { } own)
        {
            UI.s_pop_WorldObjectPlayer.Show(own);
            Notify(CmdConstant.MapUnSelectCity);
        }
    }
}

namespace Client;

// What a touch on the scene means: a tap on a building or a city, the drag of a building, or a pan.
public sealed partial class CityGlobalMediator
{
    /// <summary>In pixels. A pan that is longer drops the selection.</summary>
    private const float PanDistance = 20;

    /// <summary>The model on which the touch began.</summary>
    private string m_curSelectParent = "";

    private Vector2 m_startTouchPos;
    private bool m_isMoveOp, m_isPvpTouchCity;

    /// <summary>The ground inside a wall belongs to the wall's model.</summary>
    private bool BeganOnWall => m_curSelectParent.Contains(nameof(EnumCityBuildingType.CityWall));

    public bool IsClickCity(string parentName, string colliderName) =>
        parentName.Length > 0 && colliderName.Length > 0 && CityBuildingContainer?.Find(parentName) != null;

    private void OnTouche3DBegin(Touche3DData touch)
    {
        (m_curSelectParent, m_startTouchPos, m_isMoveOp) = (touch.parentName, new Vector2(touch.x, touch.y), false);
        var touched = BuildingNamed(touch.parentName, touch.colliderName);

        // A line of roads is held by any of them.
        if (touched != null && SelectedModel != null && Roads.MultiSelectedContain(touched.buildingIndex))
            (touched, m_curSelectParent) = (m_selected, SelectedModel.Name);

        if (touched != null && touched == m_selected)
            Grab(touch.x, touch.y);
        else if (IsGridUsed && tempBuildingInfoEntity == null && touched != null)
            ResetBuildMovePos(false);
        else if (IsGridUsed && tempBuildingInfoEntity != null && BeganOnWall)
            FetchFromOutside(touch.x, touch.y);
    }

    private void OnTouche3DEnd(Touche3DData touch)
    {
        ReleaseCamera();
        if (View.IsMenuOrinfo())
            EndTouchInCity(touch.colliderName, Vector2.Distance(m_startTouchPos, new Vector2(touch.x, touch.y)));
        else if (View.GetViewLevel() <= MapViewLevel.Tactical && !m_isMoveOp)
            TapCityOnMap(touch);
    }

    /// <summary>A touch that is let go over a window is not reported, but the building in hand must still come down.</summary>
    private void EndLostTouch()
    {
        var (x, y) = ((int)Input.PointerPosition.X, (int)Input.PointerPosition.Y);
        OnTouchEnded(x, y);
        OnTouche3DEnd(new Touche3DData(x, y, "", m_selectedColliderName));
    }

    private void EndTouchInCity(string colliderName, float distance)
    {
        var isOnSelected = m_curSelectParent == SelectedModel?.Name;
        if (distance > PanDistance && BeganOnWall)
        {
            if (!IsGridUsed && m_selected != null)
                ShowBuildMenu(true, m_selectedColliderName);
        }
        else if (IsGridUsed)
        {
            AudioManager.Instance.PlaySound(AudioEvent.UIBuildingForbidden);
            if (BeganOnWall && tempBuildingInfoEntity == null)
                ResetBuildMovePos(false);
        }
        else if (tempBuildingInfoEntity == null)
        {
            if (m_selected != null && !isOnSelected && distance > PanDistance && !Roads.IsMultiSelected())
                ResetBuildMovePos(false);
            else
                DropOrTap(colliderName);
        }
    }

    private void DropOrTap(string colliderName)
    {
        var wasLine = Roads.IsMultiSelected();
        BuildMoveNewPos(colliderName);
        if (wasLine)
            ResetSelectBuild();
        if ((!m_isMoveOp || wasLine) && SelectBuild(m_curSelectParent, colliderName, isTouch: !m_isMoveOp))
            ShowBuildMenu(m_selected != null, colliderName, isClickNeedFix: true);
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
        else if (IsClickCity(m_curSelectParent, touch.colliderName) && !City.LockMoveEvent
            && City.GetCastleDataByRid(Player.Rid) is { } own)
        {
            UI.s_pop_WorldObjectPlayer.Show(own);
            Notify(CmdConstant.MapUnSelectCity);
        }
    }
}

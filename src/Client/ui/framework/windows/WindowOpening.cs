/*
 * Takes a request to show a window to one of two ends: Load for a window without a record among
 * the open ones, ShowAgain for one whose object exists. Both hide the pop-ups before it, place it
 * or raise it, hand it its data and its focus, and leave ShowWithLinks to bring its linked
 * windows. The state lies in the UIInfo record and in OpenWindows, which the closing side changes
 * too, so each step that runs the window's own code may find the window gone afterwards. Linked
 * windows come through Show as well, but call back at once and get neither close button nor links
 * here.
 */
using Engine.UI;

namespace Client;

/// <summary>Shows a window: loads it or brings it to the front, with its mask and its linked windows.</summary>
internal sealed class WindowOpening(OpenWindows windows, WindowPlaces places, WindowMasks masks, WindowClosing closing)
{
    public event OnShowUI? Shown;

    /// <summary>
    /// A window that is still loading has a record but no object; it is left to the load already
    /// under way.
    /// </summary>
    public void Show(UIInfo uiInfo, Action? callback, object? data)
    {
        Log.Info($"ShowUI:{uiInfo.viewClass} {uiInfo.assetName}");
        // A forced end of the close can destroy the window and takes it off the stack, so it must
        // come before the record is looked up and pushed. Otherwise the window would be raised
        // only to vanish.
        closing.CutShort(uiInfo);
        uiInfo = windows.RecordOf(uiInfo);
        // Without this, a close that waits for linked windows would still shut the window once
        // they have loaded.
        closing.Forget(uiInfo);
        PushOnStack(uiInfo);
        windows.Number(uiInfo);
        if (!windows.Has(uiInfo))
            Load(uiInfo, callback, data);
        else if (uiInfo.uiObj.Exists())
            ShowAgain(uiInfo, uiInfo.uiObj, callback, data);
    }

    private void PushOnStack(UIInfo uiInfo)
    {
        if (uiInfo.info.addMode == UIAddMode.Stack && !uiInfo.IsPointer && !windows.Stack.Contains(uiInfo))
            windows.Stack.Add(uiInfo);
    }

    /// <summary>An ordinary window that has come hides the pop-ups before it, which lie in a layer above; they come back when it closes.</summary>
    private void HidePopUps(UIInfo uiInfo)
    {
        if (uiInfo.info.layer != UILayer.WindowLayer)
            return;

        // A window not on the stack has index -1, which becomes 0 and selects nobody. With a stack
        // of A, P, W and W at index 2, A and P are looked at, and P is hidden if it lies in the
        // pop-up layer.
        foreach (var popUp in windows.Stack[..Math.Max(windows.Stack.IndexOf(uiInfo), 0)])
        {
            if (popUp.info.layer == UILayer.WindowPopLayer)
                WindowClosing.Deactivate(popUp);
        }
    }

    private void ShowAgain(UIInfo uiInfo, SceneObject window, Action? callback, object? data)
    {
        HidePopUps(uiInfo);
        // Read before SetActive, which would wipe out the answer.
        var wasHidden = !window.Active;
        var isLinked = uiInfo.ParentUI.Count > 0;
        window.SetActive(true);
        // The mask is raised first and the window after it, which leaves the window directly above
        // its mask.
        uiInfo.maskObj.OrNull()?.SetAsLastSibling();
        window.SetAsLastSibling();
        windows.CountPopView(uiInfo);
        if (isLinked)
            places.PlaceLink(uiInfo, window);

        // A window that was hidden takes the new data in any case; one still in sight only if it
        // is not linked and its record allows it.
        var takesData = wasHidden || (!isLinked && uiInfo.TakesNewData);
        if (takesData)
        {
            masks.Add(uiInfo, window);
            uiInfo.View!.data = data;
        }

        if (takesData || isLinked)
            uiInfo.gameView!.OnWinFocus();
        if (isLinked)
            callback?.Invoke();
        else if (window.Exists())
            ShowWithLinks(uiInfo, window, callback);
    }

    private void Load(UIInfo uiInfo, Action? callback, object? data)
    {
        var view = (GameView)CoreUtils.hotService.Instantiate(uiInfo.viewClass);
        view.info = uiInfo;
        // Recorded before the load begins, so that a second request meanwhile does not load it
        // twice.
        windows.Add(uiInfo);

        // A record outlives the application when that is started again in one process.
        uiInfo.uiObj = uiInfo.maskObj = null;
        uiInfo.gameView = null;
        uiInfo.View = view;
        view.LoadUI(() =>
        {
            try
            {
                OnLoaded(uiInfo, view, callback, data);
            }
            finally
            {
                // Runs even if OnLoaded throws, or a parent waiting for this link would never call
                // back or close.
                places.ReleaseWaiters(uiInfo);
            }
        });
    }

    // The window's own code runs in Start, in the focus and in the callback, and can close it in each.
    private void OnLoaded(UIInfo uiInfo, GameView view, Action? callback, object? data)
    {
        var window = view.gameObject;
        var isLinked = uiInfo.ParentUI.Count > 0;
        uiInfo.uiObj = window;
        uiInfo.gameView = view.vb;
        windows.CountPopView(uiInfo);
        if (window.IsMissingAsset)
            Log.Error($"Load Prefab Fail: {uiInfo.assetName}");
        if (!window.Active)
            Log.Warning($"asset {uiInfo.assetName} obj is not visable");

        HidePopUps(uiInfo);
        if (isLinked)
            places.PlaceLink(uiInfo, window);
        else
            places.Place(uiInfo, window);

        // Set before Start and the focus, so that both can read it.
        view.data = data;
        view.Start();
        if (view.isDestroyed)
            return;

        if (!isLinked)
            BindCloseButton(uiInfo, window);
        view.vb.OnWinFocus();
        if (view.isDestroyed)
            return;

        if (isLinked)
        {
            callback?.Invoke();
        }
        else
        {
            masks.Add(uiInfo, window);
            ShowWithLinks(uiInfo, window, callback);
        }

        if (!view.isDestroyed)
            Shown?.Invoke(uiInfo);
    }

    private void BindCloseButton(UIInfo uiInfo, SceneObject window)
    {
        if ((window.Find("btn_close") ?? window.Find("pl_mes/btn_close"))?.Get<Button>() is not { } button)
            return;

        Log.Info("find close button");
        button.Clicked.AddListener(() => closing.Close(uiInfo));
    }

    /// <summary>Shows the linked windows; when they are in place, puts the window above them and calls back.</summary>
    private void ShowWithLinks(UIInfo uiInfo, SceneObject window, Action? callback)
    {
        places.ShowLinks(uiInfo);
        // Calls back at once if no link is loading. During a wait the window can be destroyed or
        // told to close, hence the check; links placed meanwhile can lie above it, hence the
        // raise.
        places.WhenLinksLoaded(uiInfo, () =>
        {
            if (window.IsMissing() || closing.IsWaiting(uiInfo))
                return;

            window.SetAsLastSibling();
            callback?.Invoke();
        });
    }
}

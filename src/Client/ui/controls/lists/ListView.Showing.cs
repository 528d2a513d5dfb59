using System.Collections;
using Engine.UI;

namespace Client;

public partial class ListView
{
    /// <summary>Called before the owner fills an entering item.</summary>
    public Action<ListItem>? BeforeItemEnter;

    /// <summary>Called when a showing pass has finished, with <see cref="needResetAnimator"/>.</summary>
    public Action<bool>? OnShowContent;

    private const double HiddenPassSeconds = 0.1;

    private readonly Dictionary<string, List<SceneObject>> m_itemPoolDict = [];
    private readonly Dictionary<SceneObject, object?> m_itemObjectDict = [];
    private readonly List<ListItem> m_showItemForTimer = [];

    // The frames in which unfinished passes ran. A routine for each would allocate in every frame of scrolling.
    private readonly Queue<long> m_unfinishedPasses = [];
    private float m_viewStartPos;
    private float m_viewEndPos;
    private Timer? m_timer;

    /// <summary>The content position of the latest showing pass.</summary>
    public float pos { get; private set; }

    public bool needResetAnimator { get; private set; }

    /// <summary>The content position of the last finished showing pass, to which a fill returns.</summary>
    public float containerLastPos { get; private set; }

    /// <summary>Shows the items that are in view at a content position. The pass finishes in the next frame.</summary>
    public void ShowContentAt(float pos, bool needResetAnimator = false)
    {
        this.needResetAnimator = needResetAnimator;
        SetViewRect(pos);
        if (IsRunning && NeedDelayInstantiate)
        {
            StartRoutine(ShowGradually());
            return;
        }

        ShowItems(0, force: false);
        if (IsRunning)
            m_unfinishedPasses.Enqueue(Time.Frame);
        else
            Timer.Start(HiddenPassSeconds, AfterShowContent, owner: this);
    }

    /// <summary>Has the next fill start at a position.</summary>
    public void PreSetPos(float pos)
    {
        SetViewRect(pos);
        containerLastPos = pos;
    }

    /// <summary>Has the next fill start at the beginning.</summary>
    public void ClearPostion() => containerLastPos = 0;

    /// <summary>An item that only touches the edge of the view counts too.</summary>
    public bool ItemVisible(ListItem item) => m_axis.IsPositive
        ? item.endPos >= m_viewStartPos && item.startPos <= m_viewEndPos
        : item.endPos <= m_viewStartPos && item.startPos >= m_viewEndPos;

    public bool IsBeginTimer() => m_funcTab?.ItemTimerCallback != null;

    public void StartTimer()
    {
        EndTimer();
        if (m_funcTab is { ItemTimerCallback: not null } tab)
            m_timer = Timer.Start(tab.TimerCallbackInterval, TickItems, looped: true, realTime: tab.TimerUseRealTime, owner: this);
    }

    public void EndTimer()
    {
        m_timer?.Cancel();
        m_timer = null;
    }

    private void TickItems()
    {
        for (var i = 0; i < m_showItemForTimer.Count; i++)
            m_funcTab?.ItemTimerCallback?.Invoke(m_showItemForTimer[i]);
    }

    private void SetViewRect(float contentPosition)
    {
        pos = contentPosition;
        (m_viewStartPos, m_viewEndPos) = m_axis.Window(contentPosition, viewSize, cacheSize);
    }

    private IEnumerator ShowGradually()
    {
        for (var i = 0; i < m_items.Count; i++)
        {
            ShowItem(m_items[i], force: false);
            yield return null;
        }

        yield return null;
        AfterShowContent();
    }

    private void FinishShowingPasses()
    {
        while (m_unfinishedPasses.TryPeek(out var frame) && frame < Time.Frame)
        {
            m_unfinishedPasses.Dequeue();
            AfterShowContent();
        }
    }

    private void AfterShowContent()
    {
        OnShowContent?.Invoke(needResetAnimator);
        isFirstFillContent = false;
        containerLastPos = pos;
    }

    /// <summary>Those that leave go first, so that those that come find their objects. Callbacks may change the list meanwhile.</summary>
    private void ShowItems(int first, bool force)
    {
        for (var i = first; i < m_items.Count; i++)
        {
            if (m_items[i].go != null && !ItemVisible(m_items[i]))
                RecycleItem(m_items[i]);
        }

        for (var i = first; i < m_items.Count; i++)
        {
            if (ItemVisible(m_items[i]))
                OnItemEnter(m_items[i], force);
        }
    }

    private void ShowItem(ListItem item, bool force)
    {
        if (ItemVisible(item))
            OnItemEnter(item, force);
        else
            RecycleItem(item);
    }

    private void OnItemEnter(ListItem item, bool force)
    {
        if (!item.HasGameObject())
            GiveObject(item);
        else if (!force)
            return;

        m_axis.Place(item.go, item.startPos);
        item.go.LocalScale = Vector3.One;
        BeforeItemEnter?.Invoke(item);
        var enter = m_funcTab?.ItemEnter ?? throw new InvalidOperationException($"{this} has no ItemEnter callback.");
        enter(item);
        if (IsBeginTimer() && item.HasGameObject() && !m_showItemForTimer.Contains(item))
            m_showItemForTimer.Add(item);
    }

    private void GiveObject(ListItem item)
    {
        var reused = GetRecycleItem(item.prefabName, item.formerObject);
        item.go = reused ?? m_assetObjectDic[item.prefabName].Copy(listContainer?.Object);
        item.isInit = reused != null;
        item.data = m_itemObjectDict.GetValueOrDefault(item.go);
        item.go.SetActive(true);
        item.Animator = item.go.GetInChildren<Animator>();
        m_axis.Pin(item.go.Rect());
    }

    /// <summary>An item gets its own object back if that is free, so that a refill takes nothing away from under a finger.</summary>
    private SceneObject? GetRecycleItem(string prefabName, SceneObject? former)
    {
        if (!m_itemPoolDict.TryGetValue(prefabName, out var pool))
        {
            Log.Error(prefabName.Length == 0 ? "prefabName为空" : $"ItemPool字典中prefabName不存在：{prefabName}");
            return null;
        }

        if (pool is not [.., var last])
            return null;

        if (last.IsMissing())
        {
            Log.Error($"ItemPool字典中go为空：{prefabName}");
            return null;
        }

        if (former.Exists() && pool.Remove(former))
            return former;

        pool.RemoveAt(pool.Count - 1);
        return last;
    }

    private void RecycleItem(ListItem item)
    {
        if (item.go is not { } go)
            return;

        if (go.IsMissing())
        {
            Detach(item);
            return;
        }

        m_itemObjectDict.TryAdd(go, item.data);
        Release(item);
        go.SetActive(false);
        item.formerObject = go;
        m_itemPoolDict[item.prefabName].Add(go);
    }

    private void Release(ListItem item)
    {
        m_funcTab?.ItemRemove?.Invoke(item);
        Detach(item);
    }

    private void Detach(ListItem item)
    {
        m_showItemForTimer.Remove(item);
        item.go = null!;
        item.data = null;
        item.Animator = null;
    }

    /// <summary>What was pooled under the name came from an earlier template and is bound to earlier callbacks.</summary>
    private void EmptyPool(string name)
    {
        foreach (var pooled in m_itemPoolDict.GetValueOrDefault(name) ?? [])
        {
            m_itemObjectDict.Remove(pooled);
            pooled.Destroy();
        }

        m_itemPoolDict[name] = [];
    }
}

namespace Engine.UI;

/// <summary>Shows the chosen one of several texts and opens a list of them all when clicked.</summary>
public class Dropdown : Selectable, IClickTarget, ICancelTarget
{
    private const int ListOrder = 30000;

    private List<string> _options = [];
    private int _value;
    private SceneObject? _list;
    private SceneObject? _blocker;

    public Signal<int> ValueChanged { get; } = new();

    /// <summary>The label that shows the chosen text.</summary>
    public Text? Caption { get; set; }

    /// <summary>
    /// The hidden list, placed where it opens. It holds one <see cref="Toggle"/> with a label, anchored to the top of its parent,
    /// which is repeated downwards for each option. The list shrinks to its rows; give it a scroll area if they may not fit.
    /// </summary>
    public RectTransform? Template { get; set; }

    /// <summary>Call <see cref="RefreshCaption"/> after changing the list in place.</summary>
    public List<string> Options
    {
        get => _options;
        set
        {
            _options = value;
            SetValueWithoutNotify(_value);
        }
    }

    /// <summary>The index of the chosen option.</summary>
    public int Value
    {
        get => _value;
        set
        {
            var old = _value;
            SetValueWithoutNotify(value);
            if (_value != old)
                ValueChanged.Invoke(_value);
        }
    }

    /// <summary>The chosen text; empty without options.</summary>
    public string SelectedOption => _options.ElementAtOrDefault(_value) ?? "";

    public bool IsOpen => _list.Exists();

    public void SetValueWithoutNotify(int value)
    {
        _value = Math.Max(0, Math.Min(value, _options.Count - 1));
        RefreshCaption();
    }

    public void RefreshCaption() => Caption.OrNull()?.text = SelectedOption;

    public void Open()
    {
        if (IsOpen || !IsRunning || Template.IsMissing() || _options.Count == 0 || Canvas.Above(Object) is not { } canvas)
            return;
        _blocker = CreateBlocker(canvas);
        var list = Template.CopyObject(Template.Object.Parent);
        _list = list.Object;
        _list.Name = "list";
        _list.Add(new Canvas { SortingLayer = canvas.SortingLayer, SortingOrder = ListOrder });
        AddRows(list);
        _list.SetActive(true);
        KeepOnScreen(list, canvas.RootCanvas.RectTransform);
    }

    public void Close()
    {
        _list?.Destroy();
        _blocker?.Destroy();
        _list = _blocker = null;
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (AcceptsInput)
            Open();
    }

    public virtual void OnCancel(UIEvent e) => Close();

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        if (IsRunning)
            RefreshCaption();
        else
            Close();
    }

    /// <summary>A list that would leave the screen at the bottom opens upwards.</summary>
    private static void KeepOnScreen(RectTransform list, RectTransform screen)
    {
        if (list.BoundsIn(screen).Y >= screen.Rect.Y)
            return;
        list.Pivot = list.Pivot with { Y = 1 - list.Pivot.Y };
        var (min, max) = (list.AnchorMin with { Y = 1 - list.AnchorMax.Y }, list.AnchorMax with { Y = 1 - list.AnchorMin.Y });
        list.Set(min, max, list.AnchoredPosition * new Vector2(1, -1), list.SizeDelta);
    }

    /// <summary>Covers the screen beneath the list, so that a click anywhere else only closes it.</summary>
    private SceneObject CreateBlocker(Canvas canvas)
    {
        var blocker = new SceneObject("blocker", canvas.RootCanvas.Object);
        blocker.Add(new LayoutElement { IgnoreLayout = true }).RectTransform.Stretch();
        blocker.Add(new Canvas { SortingLayer = canvas.SortingLayer, SortingOrder = ListOrder - 1 });
        blocker.Add<TouchArea>();
        blocker.Add<Button>().Clicked.AddListener(Close);
        return blocker;
    }

    private void AddRows(RectTransform list)
    {
        var model = list.Object.GetInChildren<Toggle>() ?? throw new InvalidOperationException($"The template of {this} has no toggle.");
        var content = model.RectTransform.ParentRect!;
        var step = model.RectTransform.Height;
        for (var i = 0; i < _options.Count; i++)
        {
            var index = i;
            var row = model.CopyObject(content.Object);
            row.Object.Name = "option";
            row.RectTransform.AnchoredPosition -= new Vector2(0, i * step);
            row.Object.GetInChildren<Text>()?.text = _options[i];
            row.SetIsOnWithoutNotify(i == _value);
            row.ValueChanged.AddListener(_ => Choose(index));
        }
        model.Object.Destroy();

        content.Height = step * _options.Count;
        if (content == list)
            return;
        var view = content.ParentRect!;
        list.Height -= MathF.Max(0, view.Height - content.Height);
        // Scrolls just far enough to show the chosen row.
        content.AnchoredPosition += new Vector2(0, MathF.Max(0, step * (_value + 1) - view.Height));
    }

    private void Choose(int index)
    {
        Close();
        Value = index;
    }
}

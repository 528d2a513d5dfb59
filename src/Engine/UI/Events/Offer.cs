namespace Engine.UI;

/// <summary>What a tap at a place gets: the element there, what its button stands for, and what its labels say.</summary>
internal sealed class Offer
{
    /// <summary>What a number has room for.</summary>
    private const int MostDigits = 28;

    /// <summary>The names from the element up to the root. By them a button is known that has been made anew, as lists and windows do.</summary>
    private readonly List<string> _path = [];

    private readonly List<string> _labels = [];
    private Handle _element;
    private object? _meaning;

    public SceneObject? Element => _element.As<SceneObject>();

    public Button? Button { get; private set; }

    public bool IsOrder => Button is { IsOrder: true };

    public void Read(Vector2 pointer)
    {
        var hit = UIRaycast.Top(pointer).Object;
        var element = UIEvents.FindTarget(hit, UIEventKind.Click) ?? UIEvents.FindTarget(hit, UIEventKind.Press);
        element = element?.Get<ITapRelay>()?.TakerAt(pointer) ?? element;
        (_element, Button) = (new Handle(element), element?.Get<Button>());
        _meaning = Button?.StandsFor ?? element?.Get<IBackgroundCatcher>()?.StandsFor;

        _path.Clear();
        for (var parent = element; parent != null; parent = parent.Parent)
            _path.Add(parent.Name);

        _labels.Clear();
        using var lease = PooledList.Rent(out List<Text> labels);
        Button?.FindLabels(labels);
        foreach (var label in labels)
            _labels.Add(label.text);
    }

    /// <summary>Also if it is the same order for more.</summary>
    public bool IsOtherThan(Offer before)
    {
        var isSame = _meaning != null
            ? _meaning.Equals(before._meaning)
            : _path.SequenceEqual(before._path) && (IsOrder || Element == before.Element);
        if (!isSame || _labels.Count != before._labels.Count)
            return true;

        for (var i = 0; i < _labels.Count; i++)
        {
            var (text, textBefore) = (_labels[i], before._labels[i]);
            if (text == textBefore)
                continue;
            if ((IsOrder && NumberIn(text) > NumberIn(textBefore)) || !text.Where(char.IsLetter).SequenceEqual(textBefore.Where(char.IsLetter)))
                return true;
        }

        return false;
    }

    /// <summary>All digits as one number, which a countdown makes less and a price that has risen more.</summary>
    private static decimal NumberIn(string text) =>
        text.Where(char.IsAsciiDigit).Take(MostDigits).Aggregate(0m, (number, digit) => (number * 10) + (digit - '0'));
}

using System.Globalization;

namespace Tables;

/// <summary>Entries that name something elsewhere: by default each entry, or its first part.</summary>
public abstract class ReferenceAttribute : CellAttribute
{
    protected ReferenceAttribute() => Part = 0;
}

/// <summary>Keys of another table.</summary>
public abstract class RefersAttribute(Type record, string column) : ReferenceAttribute
{
    public Type Record => record;

    /// <summary>The column that has the same value there, alone or first in an entry; empty for the key.</summary>
    public string Column => column;

    /// <summary>How an entry is written there, if not as it stands: "{0}001".</summary>
    public string Form { get; init; } = "{0}";

    /// <summary>Rows that have something in this column do not count; empty if all do.</summary>
    public virtual string Without => "";

    public virtual string KeyOf(string entry) => string.Format(CultureInfo.InvariantCulture, Form, entry);
}

/// <inheritdoc/>
public sealed class RefersAttribute<TRecord>(string column = "") : RefersAttribute(typeof(TRecord), column);

/// <summary>Ids of the rows that score in an event.</summary>
public sealed class ScoresInEventAttribute() : RefersAttribute(typeof(ActivityDefine), "")
{
    /// <summary>What only shows the results of another never runs.</summary>
    public override string Without => nameof(ActivityDefine.prepositionID);

    public override string KeyOf(string entry) =>
        ActivityRules.EventOfPoints(int.Parse(entry, CultureInfo.InvariantCulture)).ToString(CultureInfo.InvariantCulture);
}

/// <summary>Ids of texts.</summary>
public sealed class TextAttribute : ReferenceAttribute;

/// <summary>Templates of windows, effects and map objects.</summary>
public sealed class TemplateAttribute : ReferenceAttribute;

/// <summary>Sprites, written <c>atlas[sprite]</c>.</summary>
public sealed class SpriteAttribute : ReferenceAttribute;

/// <summary>Skeletons of drawn figures.</summary>
public sealed class SkeletonAttribute : ReferenceAttribute;

/// <summary>Events of the sound banks.</summary>
public sealed class SoundAttribute : ReferenceAttribute;

/// <summary>Files of the built content, such as a film: "films/{0}".</summary>
public sealed class BuiltFileAttribute(string path) : ReferenceAttribute
{
    public string Path => path;
}

/// <summary>Members of an enumeration, of the protocol or the code.</summary>
public sealed class MemberAttribute(string enumeration) : ReferenceAttribute
{
    public string Enumeration => enumeration;
}

/// <summary>Names that the code asks for.</summary>
/// <param name="form">How the code writes them.</param>
public sealed class KnownToCodeAttribute(string form = "\"{0}\"") : ReferenceAttribute
{
    public string Form => form;
}

/// <summary>Paths of objects in windows, separated by "/".</summary>
public sealed class ObjectPathAttribute : ReferenceAttribute;

/// <summary>Attributes that a rule must read, and that have no row in <see cref="BuffTypeDefine"/>.</summary>
public sealed class BonusAttribute : ReferenceAttribute;

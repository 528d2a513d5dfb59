namespace Engine;

/// <summary>How a shader's premultiplied colour joins what is already there.</summary>
public enum BlendMode
{
    Alpha,
    Additive,
    Multiply,
    Screen,
    Opaque,
}

/// <summary>When a pixel passes against the depth buffer. The numbers are the values of "_ZTest".</summary>
public enum DepthTest
{
    Off = 0,
    Never = 1,
    Less = 2,
    Equal = 3,
    LessEqual = 4,
    Greater = 5,
    NotEqual = 6,
    GreaterEqual = 7,
    Always = 8,
}

/// <summary>Which side of a triangle is left out. Seen from the front, its corners run clockwise.</summary>
public enum CullSide
{
    Off,
    Back,
    Front,
}

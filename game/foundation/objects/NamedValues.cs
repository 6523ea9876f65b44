namespace WrackleGame;

/// <summary>Authored values by name, such as the parameters of an animator.</summary>
public sealed class StringBool
{
    [Authored] public string String = "";
    [Authored] public bool Bool;
}

/// <inheritdoc cref="StringBool"/>
public sealed class StringInt
{
    [Authored] public string String = "";
    [Authored] public int Int;
}

/// <inheritdoc cref="StringBool"/>
public sealed class StringFloat
{
    [Authored] public string String = "";
    [Authored] public float Float;
}

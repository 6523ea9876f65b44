namespace WrackleGame;

/// <summary>Authored values by name, such as the parameters of an animator.</summary>
public sealed class StringBool
{
    [Authored] public string String = "";
    [Authored] public bool Bool;
}

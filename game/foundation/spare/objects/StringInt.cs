/*
 * Pairs an authored name with an int; both stay writable.
 */
namespace WrackleGame;

/// <inheritdoc cref="StringBool"/>
public sealed class StringInt
{
    [Authored] public string String = "";
    [Authored] public int Int;
}

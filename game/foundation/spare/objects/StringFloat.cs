/*
 * Pairs an authored name with a float; both stay writable.
 */
namespace WrackleGame;

/// <inheritdoc cref="StringBool"/>
public sealed class StringFloat
{
    [Authored] public string String = "";
    [Authored] public float Float;
}

/*
 * Stores one authored float as an asset; code can only read it.
 */
namespace WrackleGame;

/// <inheritdoc cref="IntVariable"/>
public sealed class FloatVariable : Asset
{
    [Authored] float _value;

    public float Value => _value;
}

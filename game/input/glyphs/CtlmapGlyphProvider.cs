using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Finds the picture of the key or button that works an action on what the player holds.</summary>
public sealed class CtlmapGlyphProvider : Asset
{
    public bool TryGetActiveControllerActionNameAndIcon([NotNullWhen(true)] out string? name, [NotNullWhen(true)] out Sprite? icon, int actionId)
    {
        (name, icon) = (null, null);
        return false;
    }
}

using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Decides which kind a super item turns out to be.</summary>
public abstract class SubItemPropertiesProviderBase : Asset
{
    public abstract bool TryReturnSubItemProperties([NotNullWhen(true)] out ItemProperties? itemProperties, Item? item);

    public abstract void ReturnAllSubItemProperties(List<ItemProperties> subItemProperties);
}

namespace Keel;

/// <summary>As <see cref="IChecked"/>, for a rule between things that don't refer to each other.</summary>
public interface ICrossChecked
{
    /// <param name="assets">All that is being loaded, and all that was loaded before.</param>
    IEnumerable<string> FindFaults(IReadOnlyList<Asset> assets);
}

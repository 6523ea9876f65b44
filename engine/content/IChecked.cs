namespace Keel;

/// <summary>
/// An asset, component or record with rules beyond its fields' types. It is asked when all content is bound without a fault,
/// before any OnLoaded; what it answers stops the load like any other fault, with the place where it is written.
/// </summary>
public interface IChecked
{
    IEnumerable<string> FindFaults();
}

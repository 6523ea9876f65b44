namespace WrackleGame;

/// <summary>The boards on which the chart lies: four slabs around it, since what is under the paper needn't be painted.</summary>
public sealed class WorldMapTable : Component
{
    [Authored] Transform _north = null!, _east = null!, _south = null!, _west = null!;
    [Authored] float _minimumWorldMargin = 4000;

    public void UpdateWorldBounds(Rect chart)
    {
        ShaderGlobals.Values.Set("chartSheet", new Vector4(chart.Min, chart.Max.X, chart.Max.Y));
        var table = chart.Grow(_minimumWorldMargin);
        Lay(_north, new(table.X, chart.Max.Y, table.Width, _minimumWorldMargin));
        Lay(_east, new(chart.Max.X, chart.Y, _minimumWorldMargin, chart.Height));
        Lay(_south, new(table.X, table.Y, table.Width, _minimumWorldMargin));
        Lay(_west, new(table.X, chart.Y, _minimumWorldMargin, chart.Height));

        static void Lay(Transform slab, Rect area)
        {
            slab.LocalPosition = area.Center.Vector3TopDown(0);
            slab.LocalScale = area.Size.Vector3TopDown(1);
        }
    }
}

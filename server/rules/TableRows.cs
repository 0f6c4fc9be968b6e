using System.Globalization;

namespace Varnhold.Skerrywar.Server;

static class TableRows
{
    public static int Number(this TableRow row) => int.Parse(row.id, CultureInfo.InvariantCulture);
}

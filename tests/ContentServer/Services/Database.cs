using System.Threading;
using Microsoft.Data.Sqlite;

namespace Quendrix.Testing;

/// <summary>
/// The server's SQLite file, for one caller at a time. It is opened by the first statement, so that a server which only serves
/// files starts quickly. Statements name their arguments $1, $2 and so on.
/// </summary>
public sealed class Database(string? file) : IDisposable
{
    readonly Lock gate = new();
    readonly Queue<string> schemas = [];
    SqliteConnection? connection;
    bool isClosed;

    public bool HasFile => file is not null;

    /// <summary>"create table if not exists" statements, run before the next statement.</summary>
    public void Define(string schema)
    {
        lock (gate) schemas.Enqueue(schema);
    }

    /// <summary>Returns the number of changed rows.</summary>
    public int Run(string sql, params object?[] arguments) => Execute(sql, arguments, command => command.ExecuteNonQuery());

    /// <summary>The first column of the first row, as long, string or byte[]; the default when there is none.</summary>
    public T? Value<T>(string sql, params object?[] arguments) =>
        Execute(sql, arguments, command => command.ExecuteScalar()) is T value ? value : default;

    public List<T> Rows<T>(string sql, Func<SqliteDataReader, T> read, params object?[] arguments) => Execute(sql, arguments, command =>
    {
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read()) rows.Add(read(reader));
        return rows;
    });

    /// <summary>Runs several statements, all or none, with no other caller in between.</summary>
    public void InTransaction(Action statements)
    {
        lock (gate)
        {
            Run("begin");
            try
            {
                statements();
                Run("commit");
            }
            catch
            {
                Run("rollback");
                throw;
            }
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            isClosed = true;
            connection?.Dispose();
        }
    }

    T Execute<T>(string sql, object?[] arguments, Func<SqliteCommand, T> execute)
    {
        lock (gate)
        {
            using var command = Open().CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < arguments.Length; i++) command.Parameters.AddWithValue($"${i + 1}", arguments[i] ?? DBNull.Value);
            return execute(command);
        }
    }

    /// <summary>Only the owner may read it. SQLite gives the files that it adds the same rights.</summary>
    static void KeepPrivate(string file)
    {
        if (OperatingSystem.IsWindows()) return;
        const UnixFileMode owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        if (File.Exists(file)) File.SetUnixFileMode(file, owner);
        else new FileStream(file, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = owner }).Dispose();
    }

    SqliteConnection Open()
    {
        ObjectDisposedException.ThrowIf(isClosed, this);
        if (connection is null && file is not null) KeepPrivate(file);
        connection ??= new(new SqliteConnectionStringBuilder { DataSource = file ?? ":memory:", Pooling = false }.ToString());
        connection.Open();
        while (schemas.TryDequeue(out var schema))
        {
            using var command = new SqliteCommand(schema, connection);
            command.ExecuteNonQuery();
        }
        return connection;
    }
}
